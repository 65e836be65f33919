// MissionPassManager.cpp: tickets, claims, and the life of a season. MissionPassManager.Sale.cpp holds the pass as a thing
// that is sold.
#include "events/missionpass/MissionPassManager.h"

#include "config/rewards/AddRewards.h"
#include "downloads/DLCManager.h"
#include "engine/core/Text.h"
#include "events/missionpass/MissionPassMenu.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/OwedPrizes.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/DynamicEventConfigHandler.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "menus/home/IconNotifyManager.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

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
static int TutorialPriority() { return MissionPassManager::I->CanShowTutorial() ? HomeTurn::LESSON : 0; }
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

// ---- Tickets

float MissionPassManager::GetCurrentProgress() const {
  return IsFinished() ? 1 : Clamp01(float(saveData.CurrentScore) / float(std::max(1, CurrentLimitScore())));
}

void MissionPassManager::AddScoreHasSetScoreNumber(int tickets) {
  if (tickets < 1 || !table.HasSteps()) return;
  const int filledStep = saveData.AddTickets(tickets, table);
  SetDataChanged();
  if (filledStep > 0) EventTracking::TrackMissionPassMilestone(filledStep, IsUnlockedPass());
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
  GiveBankIfOwed();
  UpdateBadge();
}

// ---- Claiming

int MissionPassManager::GetClaimableRewardCount() const {
  if (!CanClaim()) return 0;
  int count = 0;
  for (const MissionPassRewardConfigItem& step : table.Steps())
    for (const ePassSide side : {ePassSide::Free, ePassSide::Paid})
      if (GetState(step.Milestone, side) == RewardListItemState::CAN_CLAIM) count++;
  return count;
}

// The record has marked these rewards as claimed. Analytics book the two sides apart.
GivenRewards MissionPassManager::Give(const Rewards& free, const Rewards& paid) {
  if (free.empty() && paid.empty()) return {};
  auto give = [](const Rewards& rewards, const char* reason) {
    const ExportResourceManager::Detail nameInAnalytics({.reason = reason});  // As long as it exists.
    return GivenRewards::Give(rewards, eTLocationType::Event, eTEarnLocation::event_missionpass);
  };
  GivenRewards given = give(free, "event_mission_pass_free");
  given.Add(give(paid, "event_mission_pass_pass"));
  GiveMarked({});  // Saves the marks together with what was given.
  return given;
}

GivenRewards MissionPassManager::Claim(int milestone, ePassSide side) {
  if (!CanClaim() || GetState(milestone, side) != RewardListItemState::CAN_CLAIM) return {};
  const Rewards rewards = saveData.Take(milestone, side, table);
  return side == ePassSide::Free ? Give(rewards, {}) : Give({}, rewards);
}

GivenRewards MissionPassManager::ClaimAll() {
  if (!CanClaim()) return {};
  const Rewards free = saveData.TakeReady(ePassSide::Free, table);
  const Rewards paid = saveData.TakeReady(ePassSide::Paid, table);
  return Give(free, paid);
}

void MissionPassManager::GiveBankIfOwed() {
  const GivenRewards given = Give({}, saveData.TakeBankIfOwed(table));
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
}

// ---- What there is to show

bool MissionPassManager::CanShowAnimMain() const {
  if (!IsAvailableToCollect()) return false;
  if (IsFinished() && !saveData.IsShowLastReward) return true;
  for (int full = saveData.LastMilestone; full < saveData.CurrentMilestone; full++)
    if (full == 0 || IsUnlockedPass() || !RewardsOf(full, ePassSide::Free).empty()) return true;
  return false;
}

bool MissionPassManager::IsLastDay() const {
  return IsAvailable() && GetRemainTime() < DateTime::SECONDS_PER_DAY && GetClaimableRewardCount() > 0;
}

void MissionPassManager::FinishAnimMilestone() {
  if (IsLastDay()) saveData.hasSeenEnd = true;
  saveData.daySeen = GameData::I->DayPlayed();
  saveData.LastMilestone = saveData.CurrentMilestone;
  saveData.LastScore = saveData.CurrentScore;
  saveData.IsShowLastReward = IsFinished();
  saveData.SeasonJoined = saveData.Season;
  SetDataChanged();
}

void MissionPassManager::SetExplained() {
  saveData.IsShowTutorialFirstTime = true;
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
  if (!table.HasSteps()) return {};
  return {IsFinished() ? 1 : Clamp01(float(saveData.CurrentMilestone - 1) / float(table.Steps().size()))};
}

std::vector<std::string> MissionPassManager::Atlases() const {
  bool isUsual = saveData.themeType == eThemeMissionPassType::MissionPass;
  return {DLCManager::GetName(TYPE, isUsual ? "BattlePass" : NameOf(saveData.themeType))};
}

MissionPassTable MissionPassManager::ReadTable(const std::string& window) const {
  return MissionPassTable(GetConfigOf<MissionPassRewardConfigItem>(window, KEY_CONFIG_EVENT_URL),
                          GetConfigOf<MissionPassChestConfigItem>(window, KEY_CONFIG_BOX_URL));
}

// The next season begins: gives what is full and wasn't claimed.
void MissionPassManager::PayOwed(const std::string& window) {
  table = ReadTable(window);
  const bool isPassSold = !GameManager::IsChina;  // Otherwise each reward of the paid side has its price in videos.
  const Rewards free = saveData.TakeReady(ePassSide::Free, table);
  Rewards paid = isPassSold ? saveData.TakeReady(ePassSide::Paid, table) : Rewards();
  AddRewards(paid, saveData.TakeBankIfOwed(table));
  const GivenRewards given = Give(free, paid);
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
  if (isPassSold && saveData.IsUnlockedPass) LetPassWaitIfCutShort(window);
}

// The player keeps the pass of a season that ends before its time. `season` is that window, and EventInfo describes the next
// one already.
void MissionPassManager::LetPassWaitIfCutShort(const std::string& season) {
  const std::string line = DynamicEventInfo::IdTimeModeToNormalId(season);
  const std::optional<DynamicEventInfo> last = DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(TYPE, line);
  const bool isTakenOff = last && !last->IsStatusActive();
  const bool isReplaced = saveData.EndOfWindow() > saveData.Now() && EventInfo->FromDate() <= saveData.endTimePlay;
  if (!isTakenOff && !isReplaced) return;
  // The pass opens the season that begins now, or, if only a wrong clock had led into the last one ahead of time, one that
  // begins later.
  const bool wasAheadOfTime = saveData.startTimePlay > saveData.Now() + GetRemainTime();
  saveData.IsUnlockedPass = false;
  saveData.LetPassWait(wasAheadOfTime ? EventInfo->FromDate() : 0);
}

void MissionPassManager::TakeOver(const SaveData& last) {
  saveData.IsShowTutorialFirstTime = last.IsShowTutorialFirstTime;
  saveData.RewardUnlockPass = last.RewardUnlockPass;
  saveData.isPassWaiting = last.isPassWaiting;
  saveData.morePassesWaiting = last.morePassesWaiting;
  saveData.passWaitsAfter = last.passWaitsAfter;
  milestoneAtStart = -1;
  // Videos for a reward that wasn't claimed count on. If `saveData` is of a season that comes back, its own number is out of date.
  const auto isClaimed = [](const SaveData& season, int milestone) {
    return std::ranges::binary_search(season.ClaimedMilestonePass, milestone);
  };
  for (size_t place = 0; place < last.WatchedAdsMilestonePass.size(); place++) {
    const int milestone = int(place) + 1;
    if (isClaimed(saveData, milestone)) continue;
    SetChinaWatchedAdsAmount(milestone, isClaimed(last, milestone) ? 0 : last.WatchedAdsMilestonePass[place]);
  }
}

bool MissionPassManager::HandleConfig() {
  const std::optional<int64_t> season = Text::ToInt(KeyDict.Get(KEY_SEASON));
  if (const auto theme = Parse<eThemeMissionPassType>(KeyDict.Get(KEY_THEME_TYPE))) saveData.themeType = *theme;
  saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  table = ReadTable(EventInfo->id);
  if (!season || KeyDict.Get(KEY_THEME_TYPE).empty() || !table.HasSteps() || !table.HasChests()) return false;
  saveData.Season = int(*season);
  return true;
}

void MissionPassManager::PrepareAvailable() {
  if (saveData.CurrentMilestone == 0) saveData.CurrentMilestone = table.Steps()[0].Milestone;
  if (milestoneAtStart < 0) milestoneAtStart = saveData.CurrentMilestone;
  saveData.isBankClaimed = IsBankClaimed();
  saveData.FillBy(table);
  if (IsUnlockedPass()) return;
  if (GameManager::IsChina) return OpenPass();
  // A waiting pass opens only a season that the server has confirmed in this run: on a device whose clock is wrong, the
  // season that was stored may be over.
  const bool isConfirmed = !IsLoadFromSave;
  if (isConfirmed && saveData.TakeWaitingPass(EventInfo->FromDate())) OpenPass();
}

void MissionPassManager::OnRunning() {
  if (IsAvailable()) GiveBankIfOwed();
}
