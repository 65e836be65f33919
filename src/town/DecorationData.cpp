// DecorationData.cpp: pays for the steps of a town, and leads from one town to the next.
#include "town/DecorationData.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"

// Keeps the record of hammers and built steps, and takes the prices from the configuration.
// Upgrade turns hammers into steps; when all items are finished, TakeCompletion notes the reward
// once and NextDeco starts an unbuilt town. Changes mark the data for saving, and a new hammer
// amount also raises the event that renews the home button and the glow. The record is saved as
// one JSON text.
FIELDS_OF(DecorationConfigItem, nameTheme, path, atlasName, party)
FIELDS_OF(DecoUpgradeConfigLevel, hammer)
FIELDS_OF(DecoUpgradeConfig, levels)
FIELDS_OF(DecoUpgradeConfigTheme, themes)
FIELDS_OF(DecorationConfigs, items, upgrade)
FIELDS_OF(DecoLevelSave, id, level)
FIELDS_OF(DecorationData::SaveData, index, hammer, needShowTutorial, levelItems, rewarded)
FIELDS_OF(DecorationData)
METHODS_OF(DecorationData, HammerAmount, SetHammerAmount, DecoIndex, SetDecoIndex, GetLevel, GetAmountItemsCanUpgrade, IsComplete,
           SetNeedShowTutorial)

// The entry with this index, or the last one if there are fewer.
template <class T>
static const T& AtOrLast(const std::vector<T>& themes, int index) {
  // With 4 entries, index 6 gives entry 3 and index -1 gives entry 0. An empty list still asks for
  // entry 0, and at() throws.
  return themes.at(size_t(std::clamp(index, 0, std::max(0, int(themes.size()) - 1))));
}
const DecorationConfigItem& DecorationConfigs::ItemAt(int index) const { return AtOrLast(items, index); }

int DecorationConfigs::GetHammer(int level, int id) const {
  const DecoUpgradeConfig& town = AtOrLast(upgrade.themes, DecorationData::I->DecoIndex());
  const int step = std::clamp(level, 0, DecorationData::FINISHED - 1);
  return town.levels.at(size_t(step)).hammer.at(size_t(id));
}

void DecorationData::SetDecoIndex(int index) {
  saveData.index = index;
  SetDataChanged();
}
void DecorationData::SetHammerAmount(int amount) {
  saveData.hammer = amount;
  SetDataChanged();
  EventHammerChanged();
}
void DecorationData::SetNeedShowTutorial(bool need) {
  saveData.needShowTutorial = need;
  SetDataChanged();
}

// ---- Items

DecoLevelSave& DecorationData::GetSave(int id) {
  auto found = std::ranges::find(saveData.levelItems, id, &DecoLevelSave::id);
  if (found != saveData.levelItems.end()) return *found;
  // A reference to an entry holds only until another one is added, since the vector may move its
  // entries.
  return saveData.levelItems.emplace_back(DecoLevelSave{id, 0});
}

void DecorationData::SetLevel(int id, int level) {
  GetSave(id).level = level;
  SetDataChanged();
}

int DecorationData::GetAmountItemsCanUpgrade() const {
  return int(std::ranges::count_if(saveData.levelItems, [this](const DecoLevelSave& item) {
    // Each price is compared with the whole amount. With 10 hammers and prices of 6 and 8 both
    // items count, though only one can be paid for.
    return item.level < FINISHED && DecorationConfigs::I->GetHammer(item.level, item.id) <= saveData.hammer;
  }));
}

bool DecorationData::Upgrade(int id) {
  const int level = GetLevel(id);
  const int cost = DecorationConfigs::I->GetHammer(level, id);
  if (level >= FINISHED || saveData.hammer < cost) return false;
  // The level goes first, because SetHammerAmount raises the event whose listeners count the
  // payable items anew.
  SetLevel(id, level + 1);
  const int remainingHammers = saveData.hammer - cost;
  LastHammerAmount = remainingHammers;  // The player has seen them go, so the home screen shows nothing.
  SetHammerAmount(remainingHammers);
  return true;
}

// ---- Towns

bool DecorationData::HasBuilt() const {
  return std::ranges::any_of(saveData.levelItems, [](const DecoLevelSave& item) { return item.level > 0; });
}

bool DecorationData::IsComplete() const {
  // An empty list counts as complete, so IsCompletionDue asks for entries as well.
  return std::ranges::all_of(saveData.levelItems, [](const DecoLevelSave& item) { return item.level >= FINISHED; });
}

bool DecorationData::TakeCompletion() {
  if (!IsCompletionDue()) return false;
  // For index 2 this stores 3. IsCompletionDue then finds 3 <= 2 false, so the reward can't be
  // taken twice.
  saveData.rewarded = saveData.index + 1;
  SetDataChanged();
  return true;
}

bool DecorationData::HasNextDeco() const { return saveData.index < int(DecorationConfigs::I->items.size()) - 1; }

bool DecorationData::NextDeco() {
  if (!HasNextDeco()) return false;
  saveData.index++;
  saveData.levelItems.clear();
  // The entries are made at once, so that the new town isn't taken for a complete one. Hammers are
  // kept.
  for (int id = 0; id < ITEMS; id++) saveData.levelItems.push_back({id, 0});
  SetDataChanged();
  return true;
}

// ---- Saving

void DecorationData::ResetData() {
  saveData = {};
  Save();
}
void DecorationData::Save() {
  SetDataChanged();
  SaveGameManager::I->SaveAsync();
}
void DecorationData::ForceLoad() {
  RegisterSaveData();
  SaveGameManager::I->Load();
}
std::string DecorationData::GetData() { return Json::Write(saveData); }
void DecorationData::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void DecorationData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("DecorationDataSave", this); }
