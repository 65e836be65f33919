// GiftBestLevelManager.cpp: which gift for a reached level waits, and how the player gets it.
#include "liveops/levelgifts/GiftBestLevelManager.h"

#include "config/ConfigGiftBestLevel.h"
#include "config/GameConfig.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/levelgifts/GiftBestLevelPopup.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(GiftBestLevelManager::SaveData, cachedEventId, canResetConfig, listCheckClaimed)
FIELDS_OF(GiftBestLevelManager, saveData)

static const ConfigGiftBestLevel::Records& Table() { return GameConfig::I->configGiftBestLevel->records; }

void GiftBestLevelManager::Awake() {
  ManualSingletonMono::Awake();
  Home::SetStep(eHomeStep::GiftBestLevel,
                {.run = &CRShowAtHome, .priority = [] { return I->CheckRewardGift() ? HomeStep::URGENT + 1 : 0; }});
  AuthenManager::EventOnSyncDataFromCloud.Add(this, &GiftBestLevelManager::OnSyncDataFromCloud);
}

Routine GiftBestLevelManager::CRShowAtHome() {
  if (!I->CheckRewardGift()) co_return;
  MenuParams step = {I->GetLevel(GameData::I->MaxLevelPlayed())};
  co_await Home::CRWaitToShowPopup(GiftBestLevelPopup::identifier, step);
}

// ---- Steps

// The gift of the last step up to this level: its first row in the table. The level of that row is -1 if there is none.
static ConfigGiftBestLevelRecord GiftUpTo(int level) {
  ConfigGiftBestLevelRecord last;
  last.level = -1;
  for (const ConfigGiftBestLevelRecord& gift : ConfigGiftBestLevel::GetListDataByDifferentType(Table()))
    if (gift.level <= level) last = gift;
  return last;
}

int GiftBestLevelManager::GetLevel(int level) const { return GiftUpTo(level).level; }

bool GiftBestLevelManager::HasGetRewardAtLevel(int level) const {
  const ConfigGiftBestLevelRecord gift = GiftUpTo(level);
  return gift.level >= 0 && GetClaimed(gift.content);
}

// A gift may consist of several rows, with a reward each.
static std::vector<PrimitiveRewardInfo> RewardsAt(int level) {
  ConfigGiftBestLevel::Records rows = ConfigGiftBestLevel::GetListDataByLevel(Table(), level);
  std::erase_if(rows, [](const ConfigGiftBestLevelRecord& row) {
    const bool isKnownKind = IsCoinType(row.rewardType) || IsBoosterType(row.rewardType);
    return !isKnownKind || row.amount < 1;
  });
  return PrimitiveRewardInfo::CheckListConvertToCoin(GetRewards(rows));
}

bool GiftBestLevelManager::CheckRewardGift() const {
  const int best = GameData::I->MaxLevelPlayed();
  return !HasGetRewardAtLevel(best) && !RewardsAt(GetLevel(best)).empty();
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
  // The player's other device may still run an older version of the game, which looks for a mark of each step, in the
  // table's order.
  std::vector<ValueClaimInfo>& marks = saveData.listCheckClaimed;
  for (const ConfigGiftBestLevelRecord& row : Table()) ConfigEventItemManager::MarkOf(marks, row.content).value = row.level;
  ConfigEventItemManager::Claim(marks, content);
  SetDataChanged();
}

std::vector<PrimitiveRewardInfo> GiftBestLevelManager::Claim(int level) {
  const ConfigGiftBestLevelRecord gift = GiftUpTo(GameData::I->MaxLevelPlayed());
  if (gift.level != level || !CheckRewardGift()) return {};
  std::vector<PrimitiveRewardInfo> rewards = RewardsAt(level);
  SetClaimed(gift.content);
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
