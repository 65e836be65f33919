// EventWinStreakManager.cpp: moves the balloon, and gives the rewards of the win streak ladder.
#include "events/winstreak/EventWinStreakManager.h"

#include <cassert>

#include "config/rewards/AddRewards.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "events/winstreak/EventWinStreakPopup.h"
#include "framework/menus/BaseMenu.h"
#include "level/config/LevelConfig.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"
#include "liveops/LevelStake.h"
#include "liveops/OwedPrizes.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "player/levels/PuzzleState.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"
#include "startup/GameManager.h"

FIELDS_OF(EventWinStreakConfig, levelRequired)
FIELDS_OF(EventWinStreakManager::SaveData, listCheckClaimed, formerSteps, score, Named(isFinished, "isHasRewardAllWhenEndEvent"))
FIELDS_OF(EventWinStreakManager, saveData)
METHODS_OF(EventWinStreakManager, AddScore, LoseLevel, ResetAllSetting)  // For testers.
const eDynamicEventType EventWinStreakManager::TYPE = eDynamicEventType::WinStreak;

using Rewards = EventWinStreakManager::Rewards;

void EventWinStreakManager::Awake() {
  Home::SetStep(
      eHomeStep::EventWinStreak,
      {.run = &EventWinStreakPopup::CRShowAtHome, .priority = &EventWinStreakPopup::PriorityAtHome, .needsNetwork = true});
}

// ---- The balloon

int EventWinStreakManager::WinsTo(const std::vector<ValueClaimInfo>& steps, int index) {
  assert(index >= 0);
  int wins = 0;
  // The steps are stored from the top down, so the sum from an index to the end is the way up from
  // the ground. With values 5, 3, 2, index 0 needs 10 wins, index 1 needs 5 and index 2 needs 2.
  for (size_t i = size_t(index); i < steps.size(); i++) wins += steps[i].value;
  return wins;
}

// Searches from the top, so the first match is the highest step reached. With steps at 10, 5 and 2
// wins, a score of 6 gives index 1; a score of 1 gives -1, the ground.
int EventWinStreakManager::curDataIndex() const {
  for (int i = 0; i < StepCount(); i++)
    if (score() >= WinsTo(saveData.listCheckClaimed, i)) return i;
  return -1;
}

// Wins since the step on which the balloon stands: at 6 wins with a step at 5 this is 1. On the
// ground it is the whole score.
int EventWinStreakManager::scoreIndex() const {
  const int step = curDataIndex();
  return step < 0 ? score() : score() - WinsTo(saveData.listCheckClaimed, step);
}

static bool IsChallenge() { return PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Challenge; }

// Decided once at the start. A level begun offline neither adds a win nor costs the streak, even
// if the connection returns meanwhile.
void EventWinStreakManager::OnLevelStart() { countsLevel = DeviceInfo::Online(); }

void EventWinStreakManager::OnWin() {
  if (IsOn() && countsLevel && !IsChallenge()) AddScore(1);
}

void EventWinStreakManager::AddScore(int wins) {
  // A negative number lowers the score, down to 0 at most. Steps already marked as reached keep
  // their mark.
  saveData.score = std::max(0, saveData.score + wins);
  MarkReachedSteps();
  // True when the score meets a step exactly: with a step at 5, the win from 4 to 5 sets the flag,
  // the one from 5 to 6 doesn't.
  const bool isOnStep = curDataIndex() >= 0 && scoreIndex() == 0;
  if (isOnStep) isPlayAnimInit = true;
  SetDataChanged();
}

void EventWinStreakManager::MarkReachedSteps() {
  const int highest = curDataIndex();
  if (highest < 0) return;
  // Lower steps have higher indexes, so this marks the highest step reached and those below it.
  // Marks are set here but not taken back, which is why rewards survive a later defeat.
  for (int i = highest; i < StepCount(); i++) saveData.listCheckClaimed[size_t(i)].isReady = true;
}

// Matches and challenges don't count, and a level that is won can't be lost any more.
bool EventWinStreakManager::IsStreakAtStake() const {
  const LevelStatus& session = LevelStatus::Now();
  const bool canBeLost = session.levelMode != LevelMode::Pvp && !session.IsWin() && !IsChallenge();
  // On the ground nothing is at stake: with the lowest step at 2 wins, a score of 1 isn't touched
  // by a defeat.
  return IsAvailable() && countsLevel && canBeLost && curDataIndex() >= 0;
}

eLevelLoss EventWinStreakManager::LostByLeaving() const { return IsStreakAtStake() ? eLevelLoss::Streak : eLevelLoss::None; }

// Runs on a defeat and on leaving a level. If both come for the same level, the second does
// nothing: the score is 0 by then, and since each step needs at least one win, curDataIndex is -1.
void EventWinStreakManager::OnLose() {
  if (IsStreakAtStake()) LoseLevel();
}

void EventWinStreakManager::LoseLevel() {
  // The balloon falls to the ground, but isReady stays set in the steps, so what was reached can
  // still be claimed.
  saveData.score = 0;
  isPlayAnimInit = true;
  SetDataChanged();
}

// ---- Rewards

Rewards EventWinStreakManager::RewardsOf(const std::string& content) const {
  // A step may have several rows with the same content; their rewards are gathered into one list.
  return GetRewards(ConfigEventItemManager::GetListDataByContent(listConfig, content));
}

bool EventWinStreakManager::IsClaimedAllPack() const {
  // all_of is true for an empty list, so without the count a ladder that isn't loaded would pass
  // as fully claimed.
  return StepCount() > 0 && std::ranges::all_of(saveData.listCheckClaimed, &ValueClaimInfo::isClaimed);
}

int EventWinStreakManager::GetClaimableRewardCount() const {
  const auto isOwed = [](const ValueClaimInfo& step) { return step.isReady && !step.isClaimed; };
  return int(std::ranges::count_if(saveData.listCheckClaimed, isOwed));
}

bool EventWinStreakManager::CheckHandleAllReward() const {
  return HasEnded() && !listConfig.empty() && GetClaimableRewardCount() > 0 && HasDataDLC();
}

GivenRewards EventWinStreakManager::Give(const Rewards& rewards) {
  return GiveMarked(rewards, eTLocationType::offer, eTEarnLocation::event_winstreak);
}

// Marks the step as claimed. Empty if it can't be claimed now.
Rewards EventWinStreakManager::Take(ValueClaimInfo& step) {
  // Without the table the rewards can't be looked up. Refusing here keeps the step from being
  // marked as claimed for nothing.
  if (!step.isReady || step.isClaimed || listConfig.empty()) return {};
  // Marked before anything is given, so a second call for the same step gets an empty list.
  step.isClaimed = true;
  return RewardsOf(step.content);
}

GivenRewards EventWinStreakManager::Claim(const std::string& content) {
  auto step = std::ranges::find(saveData.listCheckClaimed, content, &ValueClaimInfo::content);
  // Content that matches no step gives nothing, just like a step that isn't reached or is already
  // claimed.
  const Rewards rewards = step == saveData.listCheckClaimed.end() ? Rewards() : Take(*step);
  return rewards.empty() ? GivenRewards() : Give(rewards);
}

GivenRewards EventWinStreakManager::ClaimRest() {
  Rewards rewards;
  // Collects the open steps first, so that they are given in one go. Take skips those that aren't
  // due.
  for (ValueClaimInfo& step : saveData.listCheckClaimed) AddRewards(rewards, Take(step));
  return rewards.empty() ? GivenRewards() : Give(rewards);
}

void EventWinStreakManager::ResetAllSetting() {
  for (ValueClaimInfo& step : saveData.listCheckClaimed) step.isReady = step.isClaimed = false;
  saveData.score = shownScore = 0;
  SetDataChanged();
}

// ---- The life of the event

bool EventWinStreakManager::CheckDownloadDLCCondition() const {
  constexpr int LEVELS_AHEAD = 4;  // The pictures are fetched so many levels before the event opens.
  // With an unlock level of 20 the download may begin from level 16.
  return IsOpenFrom(UnlockLevel() - LEVELS_AHEAD);
}

std::vector<float> EventWinStreakManager::GetEventProgress() const {
  // Avoids a division by zero while no steps are loaded. A score beyond the top step is cut to 1
  // below.
  if (maxScore() < 1) return {};
  return {Clamp01(float(score()) / float(maxScore()))};
}

LevelStake EventWinStreakManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 260;
  return LevelStake::Of("Emblems/WinStreak", score(), PRIORITY);
}

void EventWinStreakManager::RegisterCallback() {
  ListenUntilOver(GameManager::OnWin, &EventWinStreakManager::OnWin);
  ListenUntilOver(LevelEvents::OnLose, &EventWinStreakManager::OnLose);
  ListenUntilOver(LevelEvents::OnExit, &EventWinStreakManager::OnLose);
}

void EventWinStreakManager::PayOwed(const std::string& window) {
  // Must come first: Take refuses to work without a table, and the rewards have to be those of the
  // window that is being paid.
  ReadSteps(window);
  const GivenRewards given = ClaimRest();
  // The home shows them, since rewards that are booked as those of an offer aren't shown by themselves.
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
}

void EventWinStreakManager::TakeOver(const SaveData&) {
  // Both values describe what was shown of the last window, and would mix its balloon into the new
  // one.
  shownScore = 0;
  isPlayAnimInit = false;
}

bool EventWinStreakManager::HandleConfig() {
  ReadSteps(EventInfo->id);
  return !listConfig.empty();
}

void EventWinStreakManager::ReadSteps(const std::string& window) {
  listConfig = GetConfigOf<EventWinStreakConfig>(window, KEY_CONFIG_URL);
  // Returns before the marks are touched, so a missing table doesn't cost the player the saved
  // steps.
  if (listConfig.empty()) return;
  std::vector<std::string> contents;
  std::vector<int> wins;
  for (const EventWinStreakConfig& step : ConfigEventItemManager::GetListDataByDifferentType(listConfig)) {
    contents.push_back(step.content);
    // At least one win per step. With 0, the lowest step would count as reached at score 0, and a
    // defeat would leave the player standing on it.
    wins.push_back(std::max(step.levelRequired, 1));
  }
  // CheckListClaimDynamic wants the steps in the table's order, in which new ones come last.
  std::vector<ValueClaimInfo>& marks = saveData.listCheckClaimed;
  // The saved marks run from the top down, the table from the bottom up. They are turned round for
  // the comparison and back afterwards, since WinsTo and curDataIndex depend on the stored order.
  std::ranges::reverse(marks);
  ConfigEventItemManager::CheckListClaimDynamic(contents, wins, marks, saveData.formerSteps);
  std::ranges::reverse(marks);
  // The table may have gained steps or changed their wins, so the present score may already reach
  // some that aren't marked.
  MarkReachedSteps();
}

// If the event ends while the player is at home, the home shows at once what is left to claim.
void EventWinStreakManager::CheckAvailable() {
  // Must be read before the base call, which may end the event. It limits the refresh below to the
  // moment of the change; later calls find the event already over.
  const bool wasAvailable = IsAvailable();
  DynamicEvent::CheckAvailable();
  const bool hasJustEnded = wasAvailable && CheckHandleAllReward();
  const bool isLadderOpen = BaseMenu::IsShow(EventWinStreakPopup::identifier);
  // An open ladder isn't disturbed by the home's refresh.
  if (hasJustEnded && MainMenu::IsHomeInFront() && !isLadderOpen) AreaMenuMain::I->UpdateUI(true);
}
