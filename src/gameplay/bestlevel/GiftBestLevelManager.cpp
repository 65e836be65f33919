/*
 * Keeps a mark for each gift step of the config table, and works out from the player's highest
 * level which gift waits. At home that gift is offered through a step whose routine opens the
 * popup; the popup then calls Claim, which marks the step and pays out. The marks live in saveData
 * and are fitted to the table whenever a save is loaded or comes from the cloud. StepOf answers
 * most questions here, so the list has to stay sorted by level.
 */
#include "gameplay/bestlevel/GiftBestLevelManager.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/bestlevel/GiftBestLevelPopup.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "online/accounts/AuthenManager.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/config/ConfigGiftBestLevel.h"
#include "startup/config/GameConfig.h"
#include "startup/records/GameData.h"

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
  // The priority was worked out before this runs, so the gift is checked again.
  if (!I->CheckRewardGift()) co_return;
  // Passes on the step's own level, not the best level: Claim accepts no other number.
  MenuParams step = {I->GetLevel(GameData::I->MaxLevelPlayed())};
  co_await Home::CRWaitToShowPopup(GiftBestLevelPopup::identifier, step);
}

// ---- Steps

const ValueClaimInfo* GiftBestLevelManager::StepOf(int level) const {
  auto& steps = saveData.listCheckClaimed;
  // Searches from the back. With steps at 10, 20 and 30, level 25 finds 20, and level 5 finds
  // nothing. The pointer is good only until the list changes.
  auto last = std::find_if(steps.rbegin(), steps.rend(), [level](const ValueClaimInfo& step) { return step.value <= level; });
  return last == steps.rend() ? nullptr : &*last;
}

int GiftBestLevelManager::GetLevel(int level) const {
  const ValueClaimInfo* step = StepOf(level);
  return step ? step->value : -1;
}

bool GiftBestLevelManager::HasGetRewardAtLevel(int level) const {
  const ValueClaimInfo* step = StepOf(level);
  return step && step->isClaimed;
}

bool GiftBestLevelManager::CheckRewardGift() const {
  const ValueClaimInfo* step = StepOf(GameData::I->MaxLevelPlayed());
  return step && !step->isClaimed && !ConfigGiftBestLevel::GetListDataByLevel(Table(), step->value).empty();
}

bool GiftBestLevelManager::GetClaimed(const std::string& content) const {
  auto found = std::ranges::find(saveData.listCheckClaimed, content, &ValueClaimInfo::content);
  return found != saveData.listCheckClaimed.end() && found->isClaimed;
}

int GiftBestLevelManager::GetIndexClaimed() const {
  auto found = std::ranges::find(saveData.listCheckClaimed, true, &ValueClaimInfo::isClaimed);
  return found == saveData.listCheckClaimed.end() ? -1 : int(found - saveData.listCheckClaimed.begin());
}

bool GiftBestLevelManager::isClaimedAllPack() const {
  return !saveData.listCheckClaimed.empty() && std::ranges::all_of(saveData.listCheckClaimed, &ValueClaimInfo::isClaimed);
}

// ---- Taking one

void GiftBestLevelManager::SetClaimed(const std::string& content) {
  for (ValueClaimInfo& step : saveData.listCheckClaimed) {
    // Of several steps with the same content, only the first that is still open is marked.
    if (step.isClaimed || step.content != content) continue;
    step.isClaimed = true;
    break;
  }
  SetDataChanged();
}

std::vector<PrimitiveRewardInfo> GiftBestLevelManager::Claim(int level) {
  ConfigGiftBestLevel::Records rows = ConfigGiftBestLevel::GetListDataByLevel(Table(), level);
  // With steps at 10, 20 and 30 and a best level of 25, only Claim(20) goes on. Past this line
  // StepOf(level) can't be null.
  if (rows.empty() || GetLevel(GameData::I->MaxLevelPlayed()) != level || !CheckRewardGift()) return {};
  std::erase_if(rows, [](const auto& row) { return !IsCoinType(row.rewardType) && !IsBoosterType(row.rewardType); });
  std::vector<PrimitiveRewardInfo> rewards = PrimitiveRewardInfo::CheckListConvertToCoin(GetRewards(rows));
  SetClaimed(StepOf(level)->content);
  PrimitiveRewardInfo::ClaimAll(rewards, eTLocationType::progression, eTEarnLocation::best_level);
  return rewards;
}

// ---- Its record

void GiftBestLevelManager::CheckListClaim() {
  if (Table().empty()) return;  // it can't be read: what was taken stays taken
  auto& marks = saveData.listCheckClaimed;
  // The flag is put out as it is read, so the marks are cleared just once.
  if (std::exchange(saveData.canResetConfig, false)) marks.clear();
  ConfigGiftBestLevel::Records steps = ConfigGiftBestLevel::GetListDataByDifferentType(Table());
  if (marks.size() != steps.size()) SetDataChanged();
  // Marks and steps are matched by position. With 3 marks and 5 steps two are added; with 5 and 3
  // the last two go.
  if (marks.size() > steps.size()) marks.resize(steps.size());
  for (size_t i = marks.size(); i < steps.size(); i++) marks.push_back({.content = steps[i].content, .value = steps[i].level});
}

void GiftBestLevelManager::CheckSyncData() {
  if (!Table().empty()) ClearSaveGame(saveData.cachedEventId);
  CheckListClaim();
  // At a best level of 25, steps 10 and 20 become taken and 30 stays open.
  for (ValueClaimInfo& step : saveData.listCheckClaimed) step.isClaimed = step.value <= GameData::I->MaxLevelPlayed();
  SetDataChanged();
}

// The new record is complete before it replaces the old one, so newEventId may refer to the very
// cachedEventId that is replaced, as in CheckSyncData.
void GiftBestLevelManager::ClearSaveGame(const std::string& newEventId) { saveData = {.cachedEventId = newEventId}; }

std::string GiftBestLevelManager::GetData() { return Json::Write(saveData); }
void GiftBestLevelManager::SetData(const std::string& data) {
  saveData = Json::ReadNew<SaveData>(data);
  CheckListClaim();
}
void GiftBestLevelManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("GiftBestLevelSave", this); }
