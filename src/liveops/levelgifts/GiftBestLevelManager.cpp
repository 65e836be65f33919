// GiftBestLevelManager.cpp: which gift for a reached level waits, and how the player gets it.
#include "liveops/levelgifts/GiftBestLevelManager.h"

#include "config/ConfigGiftBestLevel.h"
#include "config/GameConfig.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/levelgifts/GiftBestLevelPopup.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(GiftBestLevelManager::SaveData, cachedEventId, canResetConfig, listCheckClaimed)
FIELDS_OF(GiftBestLevelManager, saveData)

static const ConfigGiftBestLevel::Records& Table() { return GameConfig::I->configGiftBestLevel->records; }

// A player who comes home every ten levels finds a full chest each time. Chests and events have buttons there, but this gift has
// none, so it comes first.
static int PriorityAtHome() {
  constexpr int BEFORE_OTHER_PRIZES = HomeStep::LOST_RACE - 1;
  return GiftBestLevelManager::I->CheckRewardGift() ? BEFORE_OTHER_PRIZES : 0;
}

// The player taps on "Play" before the gift could open.
static void OpenAtOnce() { BaseMenu::Show(GiftBestLevelPopup::identifier, {GiftBestLevelManager::I->LevelOfNextGift()}); }

void GiftBestLevelManager::Awake() {
  ManualSingletonMono::Awake();
  Home::SetStep(eHomeStep::GiftBestLevel, {.run = &CRShowAtHome, .priority = &PriorityAtHome, .skip = &OpenAtOnce});
  AuthenManager::EventOnSyncDataFromCloud.Add(this, &GiftBestLevelManager::OnSyncDataFromCloud);
}

Routine GiftBestLevelManager::CRShowAtHome() {
  if (!I->CheckRewardGift()) co_return;
  MenuParams step = {I->LevelOfNextGift()};
  co_await Home::CRWaitToShowPopup(GiftBestLevelPopup::identifier, step);
}

// ---- Steps

static bool CanGive(const PrimitiveRewardInfo& reward) {
  const auto type = reward.Type;
  const bool isKnownKind = IsCoinType(type) || IsBoosterType(type) || IsCollectionPackType(type) || HasNumber(type);
  return isKnownKind && reward.GivesAnything();
}

// A gift may consist of several rows, with a reward each.
static std::vector<PrimitiveRewardInfo> RewardsAt(int level) {
  std::vector<PrimitiveRewardInfo> rewards = GetRewards(ConfigGiftBestLevel::GetListDataByLevel(Table(), level));
  std::erase_if(rewards, [](const PrimitiveRewardInfo& reward) { return !CanGive(reward); });
  return PrimitiveRewardInfo::CheckListConvertToCoin(rewards);
}

// The first row of the lowest gift that the player has reached but not taken, and that gives something. Null if there is none.
const ConfigGiftBestLevelRecord* GiftBestLevelManager::NextGift() const {
  for (const ConfigGiftBestLevelRecord& row : Table()) {
    const bool isReached = row.level <= GameData::I->MaxLevelPlayed();
    if (isReached && !GetClaimed(row.content) && !RewardsAt(row.level).empty()) return &row;
  }
  return nullptr;
}

int GiftBestLevelManager::LevelOfNextGift() const {
  const ConfigGiftBestLevelRecord* gift = NextGift();
  return gift ? gift->level : -1;
}

bool GiftBestLevelManager::GetClaimed(const std::string& content) const {
  return ConfigEventItemManager::IsClaimed(saveData.listCheckClaimed, content);
}

int GiftBestLevelManager::GetIndexClaimed() const {
  auto found = std::ranges::find(saveData.listCheckClaimed, true, &ValueClaimInfo::isClaimed);
  return found == saveData.listCheckClaimed.end() ? -1 : int(found - saveData.listCheckClaimed.begin());
}

bool GiftBestLevelManager::isClaimedAllPack() const {
  return ConfigEventItemManager::AreAllClaimed(saveData.listCheckClaimed,
                                               ConfigGiftBestLevel::GetListDataByDifferentType(Table()).size());
}

// ---- A gift is taken

void GiftBestLevelManager::SetClaimed(const std::string& content) {
  // The player's other device may still run a game from before 1 January 2027, which looks for a mark of each step, in the
  // table's order.
  std::vector<ValueClaimInfo>& marks = saveData.listCheckClaimed;
  for (const ConfigGiftBestLevelRecord& row : Table()) ConfigEventItemManager::MarkOf(marks, row.content).value = row.level;
  ConfigEventItemManager::Claim(marks, content);
  SetDataChanged();
}

std::vector<PrimitiveRewardInfo> GiftBestLevelManager::Claim(int level) {
  const ConfigGiftBestLevelRecord* gift = NextGift();
  if (!gift || gift->level != level) return {};
  std::vector<PrimitiveRewardInfo> rewards = RewardsAt(level);
  SetClaimed(gift->content);
  PrimitiveRewardInfo::ClaimAll(rewards, eTLocationType::progression, eTEarnLocation::best_level);
  return rewards;
}

// ---- Its record

void GiftBestLevelManager::CheckSyncData() {
  if (Table().empty()) return;  // The table couldn't be read, so the marks stay as they are.
  ClearSaveGame(saveData.cachedEventId);
  for (const ConfigGiftBestLevelRecord& row : Table())
    if (row.level <= GameData::I->MaxLevelPlayed()) SetClaimed(row.content);
}

void GiftBestLevelManager::ClearSaveGame(const std::string& newEventId) {
  saveData = {.cachedEventId = newEventId};
  SetDataChanged();
}

std::string GiftBestLevelManager::GetData() { return Json::Write(saveData); }
void GiftBestLevelManager::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void GiftBestLevelManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("GiftBestLevelSave", this); }
