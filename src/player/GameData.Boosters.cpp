// GameData.Boosters.cpp: how many boosters and powers the player has, and what statistics hear of them.
#include "player/GameData.h"

#include <algorithm>

#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "player/PuzzleData.h"
#include "player/TestPlay.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"

// Each configured booster has one entry, in the list that its type belongs to.
void GameData::RepairBoosters() {
  for (const BoosterConfigItem& item : GameConfig::I->BoosterConfig->Boosters) {
    if (IsBooster(item.Type)) {
      // Called only for its side effect: it adds the entry if there is none.
      GetBoosterDataSave(item.Type);
      std::erase_if(Data.randomBoosters, [&](const RandomBoosterSave& power) { return power.boosterType == item.Type; });
    } else if (IsPower(item.Type)) {
      GetRandomBoosterSave(item.Type);
      std::erase_if(Data.Boosters, [&](const BoosterDataSave& booster) { return booster.Type == item.Type; });
    }
  }
}

// The entry whose field `key` holds this type.
template <class Entry>
static Entry& FindOrAdd(std::vector<Entry>& list, BoosterType Entry::* key, BoosterType type) {
  // The returned reference points into the vector, so it holds only until an entry is added or
  // erased.
  for (Entry& entry : list)
    if (entry.*key == type) return entry;
  list.emplace_back().*key = type;
  return list.back();
}

int GameData::GetBoosterAmount(BoosterType type) { return FindOrAdd(Data.Boosters, &BoosterDataSave::Type, type).Amount; }

// Adds a missing entry with its default values, so the result is null only for powers.
BoosterDataSave* GameData::GetBoosterDataSave(BoosterType type) {
  if (!IsPower(type)) return &FindOrAdd(Data.Boosters, &BoosterDataSave::Type, type);
  Log::Error("DON'T use 'GetBoosterDataSave' to get power-ups. Use 'GetRandomBoosterSave' instead!");
  return nullptr;
}

RandomBoosterSave* GameData::GetRandomBoosterSave(BoosterType type) {
  if (IsPower(type) || type == BoosterType::Random) return &FindOrAdd(Data.randomBoosters, &RandomBoosterSave::boosterType, type);
  Log::Error("DON'T use 'GetRandomBoosterSave' to get boosters. Use 'GetBoosterDataSave' instead!");
  return nullptr;
}

// Unlike the two getters above, this never adds an entry. It returns null for a type that is
// neither booster nor power, and for one that has no entry yet.
int* GameData::FindBoosterAmount(BoosterType type) {
  if (IsBooster(type))
    for (BoosterDataSave& booster : Data.Boosters)
      if (booster.Type == type) return &booster.Amount;
  if (IsPower(type))
    for (RandomBoosterSave& power : Data.randomBoosters)
      if (power.boosterType == type) return &power.amount;
  return nullptr;
}

// All counted changes pass through here. False means that there was no entry and nothing changed,
// so the callers then report nothing to statistics. The change has 64 bits so that negating or
// adding an int can't overflow.
bool GameData::ChangeBooster(BoosterType type, int64_t change) {
  if (!IsBooster(type) && !IsPower(type)) Log::Error("BoosterType " + NameOf(type) + " does not exist");
  int* amount = FindBoosterAmount(type);
  if (!amount) return false;
  *amount = Saturated(*amount + change);
  // With 2 held and 5 taken, a power ends at 0 and a booster at -3.
  if (change < 0 && IsPower(type)) *amount = std::max(*amount, 0);  // Boosters may fall below 0, powers may not.
  SetDataChanged();
  // The events come after the new amount is in place, so listeners that read it get the new one.
  OnBoosterChanged(type);
  EventOnBoosterChanged();
  return true;
}

void GameData::AddBooster(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason) {
  if (!ChangeBooster(type, amount)) return;
  GameTracking::TrackResourceEarn(TrackingHelper::ToResource(type), amount, locationType, reason, "none");
  ExportResourceManager::I->AddEarned(locationType, reason, ConvertToPrimitiveType(type), amount);
}

void GameData::AddBooster(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo) {
  if (!ChangeBooster(type, amount)) return;
  ExportResourceManager::I->AddSourceData(trackSourceInfo, ConvertToPrimitiveType(type), amount, ePrimitiveRewardAddType::Item);
}

// `amount` is the positive number to take away. Statistics get this number in full, even if a
// power had fewer left and stopped at 0.
void GameData::MinusBooster(BoosterType type, int amount, const std::string& reason) {
  if (!ChangeBooster(type, -int64_t(amount))) return;
  GameTracking::TrackResourceSpend(TrackingHelper::ToResource(type), amount, eTLocationType::ingame,
                                   TrackingHelper::ToSpendByUse(type));
  std::string use = reason.empty() ? NameOf(TrackingHelper::ToSpendByUse(type)) : reason;
  ExportResourceManager::I->AddSinkData(use, ConvertToPrimitiveType(type), amount, ePrimitiveRewardAddType::Item);
}

// Turns the target into a difference, so that statistics hear of it as earned or spent: from 5 to
// 8 adds 3, from 5 to 2 takes 3. An equal amount or a type without an entry does nothing.
void GameData::SetBoosterAmount(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo) {
  const int* held = FindBoosterAmount(type);
  if (held && *held < amount) AddBooster(type, amount - *held, trackSourceInfo);
  else if (held && *held > amount) MinusBooster(type, *held - amount, trackSourceInfo.reason);
}

void GameData::SetBoosterAmount(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason) {
  const int* held = FindBoosterAmount(type);
  // The loss below has no reason of its own to pass on, so MinusBooster names it after the use of
  // the booster.
  if (held && *held < amount) AddBooster(type, amount - *held, locationType, reason);
  else if (held && *held > amount) MinusBooster(type, *held - amount, "");
}

// For boosters only, powers are ignored. Statistics hear nothing of it, and of the two events only
// the general one is raised.
void GameData::PlusBooster(BoosterType type, int value) {
  int* amount = IsBooster(type) ? FindBoosterAmount(type) : nullptr;
  if (!amount) return;
  *amount = Saturated(int64_t(*amount) + value);
  EventOnBoosterChanged();
}

void GameData::GiveUnlockGift(BoosterType type) {
  constexpr int GIFT_OF_BOOSTERS = 2, GIFT_OF_POWERS = 3;
  if (TestPlay::On()) return;
  const BoosterInfo* info = BoosterInfo::Of(type);
  if (!info || info->kind == eBoosterKind::OldPower || !PuzzleData::I->IsBoosterUnlocked(type)) return;
  const bool isPower = info->kind == eBoosterKind::Power;
  // A reference to the saved flag, which the two kinds keep under different names. The getter also
  // adds a missing entry, without which AddBooster would find nothing to change and give nothing.
  bool& isGiven = isPower ? GetRandomBoosterSave(type)->isAdded : GetBoosterDataSave(type)->isUnlocked;
  if (isGiven) return;
  // Set before the gift is added, because AddBooster raises events: a listener that calls this
  // method again finds the gift already given.
  isGiven = true;
  AddBooster(type, isPower ? GIFT_OF_POWERS : GIFT_OF_BOOSTERS, eTLocationType::progression, eTEarnLocation::unlock);
}

const BoosterDataSave* GameData::GetMinBoosterDataUnlocked() {
  const BoosterDataSave* fewest = nullptr;
  for (const BoosterDataSave& booster : Data.Boosters) {
    if (!IsBooster(booster.Type) || !PuzzleData::I->IsBoosterUnlocked(booster.Type)) continue;
    // With equal amounts the later entry wins: of 2, 1 and 1, the third is chosen. The result
    // stays null if no booster in the list is unlocked.
    if (!fewest || booster.Amount <= fewest->Amount) fewest = &booster;
  }
  return fewest;
}
