// MissionPassManager.cpp: the steps of the season pass, and the life of a season. Its rewards stand in
// MissionPassManager.Rewards.cpp, and the pass as a thing that is sold in MissionPassManager.Sale.cpp.
#include "events/missionpass/MissionPassManager.h"

#include "downloads/DLCManager.h"
#include "engine/core/Text.h"
#include "events/missionpass/MissionPassMenu.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/EventSlip.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/OwedPrizes.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/HomeTurn.h"
#include "menus/main/IconNotifyManager.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

FIELDS_OF(MissionPassRewardConfigItem, Milestone, LimitScore, ChinaAdsUnlockAmount, ChestFree, rewardFreeType, rewardFreeAmount,
          rewardFreeAddType, ChestPass, rewardPassType, rewardPassAmount, rewardPassAddType)
FIELDS_OF(MissionPassChestConfigItem, NameChest)
FIELDS_OF(MissionPassManager::SaveData, Season, SeasonJoined, IsUnlockedPass, RewardUnlockPass, IsShowTutorialFirstTime,
          IsShowLastReward, CurrentMilestone, CurrentScore, LastMilestone, LastScore, ClaimedMilestoneFree, ClaimedMilestonePass,
          isBankClaimed, WatchedAdsMilestonePass, themeType, packageName, isPassWaiting, morePassesWaiting, passWaitsAfter,
          hasSeenEnd, daySeen)
FIELDS_OF(MissionPassManager, saveData)
METHODS_OF(MissionPassManager, AddScoreHasSetScoreNumber)
const eDynamicEventType MissionPassManager::TYPE = eDynamicEventType::MissionPass;

MissionPassManager::MissionPassManager() {
  KeyDict = {{KEY_SEASON, ""}, {KEY_THEME_TYPE, ""}, {KEY_PACKAGE_NAME, ""}};
  KeyUrlDict = {{KEY_CONFIG_EVENT_URL, ""}, {KEY_CONFIG_BOX_URL, ""}};
}

static int ProgressPriority() {
  const MissionPassManager& pass = *MissionPassManager::I;
  return pass.OpensByItself() ? HomeStep::URGENT + pass.GetClaimableRewardCount() : 0;
}
static int TutorialPriority() { return MissionPassManager::I->CanShowTutorial() ? HomeTurn::NOW : 0; }
static int SeasonPriority() { return MissionPassManager::I->IsNewSeason() ? 1 : 0; }

void MissionPassManager::Awake() {
  Home::SetStep(eHomeStep::TutorialMissionPass, {.run = &MissionPassMenu::CRShowTutorial, .priority = &TutorialPriority});
  Home::SetStep(eHomeStep::EventMissionPass,
                {.run = &MissionPassMenu::CRShowProgress, .priority = &ProgressPriority, .needsNetwork = true});
  Home::SetStep(eHomeStep::MissionPassStart,
                {.run = &MissionPassMenu::CRShowSeason, .priority = &SeasonPriority, .needsNetwork = true});
}

// The badge that tells of rewards while the player is on another screen.
static void UpdateBadge() {
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::NOTIFY_MISSION_PASS);
}
static void OnEventChanged(eDynamicEventType type, bool) {
  if (type == MissionPassManager::TYPE) UpdateBadge();
}
void MissionPassManager::OnAllDataLoaded() {
  if (!IconNotifyManager::I) return;
  IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::NOTIFY_MISSION_PASS,
                                                 [] { return I->GetClaimableRewardCount() > 0; });
  OnAvailableChanged.Remove(&OnEventChanged);
  OnAvailableChanged.Add(&OnEventChanged);  // This is also raised after each claim.
  UpdateBadge();
}

// ---- The steps

const MissionPassRewardConfigItem* MissionPassManager::Find(int milestone) const {
  auto row = std::ranges::find(missionPassRewards, milestone, &MissionPassRewardConfigItem::Milestone);
  return row == missionPassRewards.end() ? nullptr : &*row;
}
int MissionPassManager::GetLimitScore(int milestone) const {
  const MissionPassRewardConfigItem* row = Find(milestone);
  return row ? row->LimitScore : 0;
}
float MissionPassManager::GetCurrentProgress() const {
  return IsFinished() ? 1 : Clamp01(float(saveData.CurrentScore) / float(std::max(1, CurrentLimitScore())));
}
bool MissionPassManager::IsFinished() const {
  return !missionPassRewards.empty() && saveData.CurrentMilestone >= LastStep() && saveData.CurrentScore >= CurrentLimitScore();
}

// Tickets fill one step at most; what is left over is lost. A player who stands beyond the last step (an edited table may have
// fewer) goes on gathering tickets, until the table is mended.
void MissionPassManager::AddScoreHasSetScoreNumber(int tickets) {
  if (tickets < 1 || missionPassRewards.empty()) return;
  SetDataChanged();
  saveData.CurrentScore += tickets;
  const int limit = CurrentLimitScore();
  const bool isKnownStep = limit > 0;
  if (!isKnownStep || saveData.CurrentScore < limit) return;
  saveData.CurrentScore = limit;
  if (IsFinished()) return;
  EventTracking::TrackMissionPassMilestone(saveData.CurrentMilestone, IsUnlockedPass());
  saveData.CurrentMilestone++;
  saveData.CurrentScore = 0;
}

// Each won level brings a ticket.
void MissionPassManager::OnPreWin() {
  if (TakesTickets()) LevelEventCollect::AddCollect(TYPE, 1);
}
LevelStake MissionPassManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 180;
  return LevelStake::Of("Emblems/MissionPass", std::max(1, LevelEventCollect::GetCollectAmount(TYPE)), PRIORITY);
}
void MissionPassManager::OnLevelWon(bool) {
  AddScoreHasSetScoreNumber(LevelEventCollect::GetCollectAmount(TYPE));
  UpdateBadge();
}

// ---- What there is to show

bool MissionPassManager::CanShowAnimMain() const {
  if (!IsAvailableToCollect()) return false;
  if (IsFinished() && !saveData.IsShowLastReward) return true;
  for (int full = saveData.LastMilestone; full < saveData.CurrentMilestone; full++)
    if (full == 0 || IsUnlockedPass() || !RewardsOf(full, ePassSide::Free).empty()) return true;
  return false;
}

bool MissionPassManager::IsLastDay() const { return IsAvailable() && GetRemainTime() < DAY && GetClaimableRewardCount() > 0; }

void MissionPassManager::FinishAnimMilestone() {
  if (IsLastDay()) saveData.hasSeenEnd = true;
  saveData.daySeen = GameData::I->DayPlayed();
  saveData.LastMilestone = saveData.CurrentMilestone;
  saveData.LastScore = saveData.CurrentScore;
  saveData.IsShowLastReward = IsFinished();
  saveData.SeasonJoined = saveData.Season;
  SetDataChanged();
}

// When the game has just started, the home shows nothing of what was won before.
int MissionPassManager::GetPopupPriority() const {
  return !AreaMenuMain::IsFirstSkipAnimReward && CanShowAnimMain() ? DynamicEvent::GetPopupPriority() + 1 : 0;
}

bool MissionPassManager::OpensByItself() const {
  const bool hasFilledStep = saveData.CurrentMilestone > milestoneAtStart || IsFinished();
  const bool hasSeenItToday = saveData.daySeen == GameData::I->DayPlayed();
  const bool hasNews = hasFilledStep && GetPopupPriority() > 0 && GetClaimableRewardCount() > 0 && !hasSeenItToday;
  return hasNews || WarnsOfEnd();
}

bool MissionPassManager::HasRewardUnlockPass(ePrimitiveRewardType type, int id) const {
  return std::ranges::any_of(saveData.RewardUnlockPass,
                             [=](const PrimitiveRewardInfo& reward) { return reward.Type == type && reward.Amount == id; });
}

// ---- The life of the event

std::vector<float> MissionPassManager::GetEventProgress() const {
  if (missionPassRewards.empty()) return {};
  return {IsFinished() ? 1 : Clamp01(float(saveData.CurrentMilestone - 1) / float(missionPassRewards.size()))};
}

std::vector<std::string> MissionPassManager::Atlases() const {
  bool isUsual = saveData.themeType == eThemeMissionPassType::MissionPass;
  return {DLCManager::GetName(TYPE, isUsual ? "BattlePass" : NameOf(saveData.themeType))};
}

void MissionPassManager::ReadSteps(const std::string& window) {
  missionPassRewards = GetConfigOf<MissionPassRewardConfigItem>(window, KEY_CONFIG_EVENT_URL);
  missionPassChests = GetConfigOf<MissionPassChestConfigItem>(window, KEY_CONFIG_BOX_URL);
  if (const MissionPassChestConfigItem* bank = FindChest(BONUS_BANK)) bonusBankRewards = bank->Rewards();
}

// The next season begins: gives what is full and wasn't claimed.
void MissionPassManager::PayOwed(const std::string& window) {
  ReadSteps(window);
  Rewards free, paid;
  const bool isPassSold = !GameManager::IsChina;  // Otherwise each reward of the paid side has its price in videos.
  for (const MissionPassRewardConfigItem& row : missionPassRewards) {
    if (GetState(row.Milestone, ePassSide::Free) == RewardListItemState::CAN_CLAIM) Take(row.Milestone, ePassSide::Free, free);
    if (isPassSold && GetState(row.Milestone, ePassSide::Paid) == RewardListItemState::CAN_CLAIM)
      Take(row.Milestone, ePassSide::Paid, paid);
  }
  const bool lacksBank = saveData.isBankClaimed.has_value() && !*saveData.isBankClaimed;
  if (lacksBank && GetState(LastStep(), ePassSide::Paid) == RewardListItemState::CLAIMED) TakeBank(paid);
  const GivenRewards given = Give(free, paid);
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);

  // The player keeps the pass of a season that was cut short. It opens the one that begins now, or, if only a wrong clock had
  // led into that season ahead of time, one that begins later.
  if (!isPassSold || !saveData.IsUnlockedPass || !IsCutShort(window)) return;
  const bool wasAheadOfTime = saveData.startTimePlay > saveData.Now() + GetRemainTime();
  saveData.IsUnlockedPass = false;
  LetPassWait(wasAheadOfTime ? EventInfo->FromDate() : 0);
}

// Was the season replaced before its last day was over, or taken out of the calendar? `season` is the window that ends now, and
// EventInfo describes the next one already.
bool MissionPassManager::IsCutShort(const std::string& season) const {
  const bool isReplaced = saveData.EndTime() > saveData.Now() && EventInfo->FromDate() <= saveData.endTimePlay;
  if (isReplaced) return true;
  const auto info = DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(TYPE, DynamicEventInfo::IdTimeModeToNormalId(season));
  return info && !info->IsStatusActive();
}

void MissionPassManager::TakeOver(const SaveData& last) {
  saveData.IsShowTutorialFirstTime = last.IsShowTutorialFirstTime;
  saveData.RewardUnlockPass = last.RewardUnlockPass;
  saveData.isPassWaiting = last.isPassWaiting;
  saveData.morePassesWaiting = last.morePassesWaiting;
  saveData.passWaitsAfter = last.passWaitsAfter;
  milestoneAtStart = -1;
}

EventSlip MissionPassManager::Problem() const {
  EventSlip slip = FirstSlip(KEY_CONFIG_EVENT_URL, missionPassRewards, [this](const MissionPassRewardConfigItem& step) {
    if (step.LimitScore < 1) return "LimitScore is " + std::to_string(step.LimitScore) + ", which no ticket fills; from 1 on";
    for (const std::string& chest : {step.ChestFree, step.ChestPass})
      if (!chest.empty() && !FindChest(chest)) return "the table of chests has no \"" + chest + "\", so it gives nothing";
    return std::string();
  });
  if (!slip && !FindChest(BONUS_BANK))
    return {KEY_CONFIG_BOX_URL, Text::Format("no row is called \"{0}\"; it ends the pass", BONUS_BANK)};
  return slip;
}

bool MissionPassManager::HandleConfig() {
  const std::optional<int64_t> season = Text::ToInt(KeyDict.Get(KEY_SEASON));
  if (const auto theme = Parse<eThemeMissionPassType>(KeyDict.Get(KEY_THEME_TYPE))) saveData.themeType = *theme;
  saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  ReadSteps(EventInfo->id);
  Problem().Tell();
  if (!season || KeyDict.Get(KEY_THEME_TYPE).empty() || missionPassRewards.empty() || missionPassChests.empty()) return false;
  saveData.Season = int(*season);
  return true;
}

void MissionPassManager::PrepareAvailable() {
  if (saveData.CurrentMilestone == 0) saveData.CurrentMilestone = missionPassRewards[0].Milestone;
  if (milestoneAtStart < 0) milestoneAtStart = saveData.CurrentMilestone;
  saveData.WatchedAdsMilestonePass.resize(std::max(saveData.WatchedAdsMilestonePass.size(), missionPassRewards.size()));
  saveData.isBankClaimed = IsBankClaimed();
  // An edited table may need fewer tickets: then those that the player has gathered fill more steps.
  while (CurrentLimitScore() > 0 && saveData.CurrentScore >= CurrentLimitScore() && !IsFinished()) {
    saveData.CurrentScore -= CurrentLimitScore();
    saveData.CurrentMilestone++;
  }
  if (IsUnlockedPass()) return;
  if (GameManager::IsChina) return OpenPass();
  // A waiting pass opens only a season that the server has confirmed in this run: on a device whose clock is wrong, the season
  // that was stored may be over.
  const bool isConfirmed = !IsLoadFromSave;
  if (isConfirmed && TakeWaitingPass()) OpenPass();
}

// An edited table may end the pass with a step that the player has claimed before, or may have filled an empty bank. Then the
// bank is given now.
void MissionPassManager::OnRunning() {
  if (!IsAvailable() || GetState(LastStep(), ePassSide::Paid) != RewardListItemState::CLAIMED) return;
  Rewards bank;
  TakeBank(bank);
  GivenRewards given = Give({}, bank);
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
}
