// EventLavaQuestManager.cpp: the runs of the lava quest: who jumps, who falls, and when a run ends.
#include "events/lavaquest/EventLavaQuestManager.h"

#include "config/eButtonMainType.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "events/lavaquest/EventLavaQuestMenu.h"
#include "events/lavaquest/EventLavaQuestPopups.h"
#include "framework/core/SaveGameManager.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/result/ShowPopupController.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "player/levels/PuzzleState.h"
#include "player/times/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"

// Keeps the record of a run, in which the player reaches one rock with each counted win while
// computed players fall out, and those who reach the last rock share a pot. StartChallenge gathers
// the players, OnLevelWon moves the run on, and a loss, the time limit or the last rock ends it.
// CheckTimes ends runs and waits by the server's time; it is called every second and also before a
// win or loss is counted. Changes of the run go through Tell, which marks the record for saving
// and updates what is on screen.
FIELDS_OF(ConfigEventLavaQuestBotWinLose, stage, ratioWin)
FIELDS_OF(EventLavaQuestManager::SaveData, levelChallenge, shownChallenge, durationChallenge, nextChallenge, isTutorial,
          challengeInProgress, challengeCompleted, isNextChallengeTime, isWaitNextChallenge, hasRunOut, listUser, listReward,
          numMatch, saveLevel)
FIELDS_OF(EventLavaQuestManager, saveData)
METHODS_OF(EventLavaQuestManager, AddLevelChallenge, OnLevelLost, IsRunning, IsWaiting)
const eDynamicEventType EventLavaQuestManager::TYPE = eDynamicEventType::SpaceQuest;

EventLavaQuestManager::EventLavaQuestManager() {
  // The waiting times have no default, and HandleConfig refuses the event while one of them is
  // empty.
  KeyDict = {{KEY_CONFIG_WAIT_TIME_LOSE, ""}, {KEY_CONFIG_WAIT_TIME_WIN, ""}, {KEY_CONFIG_REWARD_AMOUNT, "1600"}};
  KeyUrlDict = {{KEY_CONFIG_BOT_URL, ""}, {KEY_CONFIG_RATIO_WIN_URL, ""}};
}

void EventLavaQuestManager::Awake() {
  ShowPopupController::SetShow(eLevelEnd::LavaQuest, &EventLavaQuestMenu::ShowAfterLevel);
  Home::SetStep(
      eHomeStep::EventLavaQuest,
      {.run = &EventLavaQuestInfoPopup::CRShowAtHome, .priority = &EventLavaQuestInfoPopup::PriorityAtHome, .needsNetwork = true});
  LevelEvents::OnLevelPreLoad.Add(this, &EventLavaQuestManager::DressLevel);
  StartRoutine(CRCheckTimes());
}

// ---- Questions

int EventLavaQuestManager::challengeReward() const {
  constexpr int USUAL_POT = 1600;
  int coins = 0;
  const bool isNumber = FromText(KeyDict.Get(KEY_CONFIG_REWARD_AMOUNT), coins);
  // A text that isn't a number, or a number below 1, gives the usual pot: "0" gives 1600, "2000"
  // gives 2000.
  return isNumber && coins > 0 ? coins : USUAL_POT;
}

// The player counts as one, so the result is at least 1.
int EventLavaQuestManager::numberOfWinners() const { return 1 + int(GetListUserBotWin().size()); }

EventLavaQuestUser EventLavaQuestManager::userPlayer() const {
  EventLavaQuestUser player;
  player.SetPlayerLooks();
  player.Score = saveData.levelChallenge;
  // A fall happens on the way to the next rock: a player who has reached 3 fell at 4. 0 means no
  // fall.
  player.fellAt = HasFallen() ? saveData.levelChallenge + 1 : 0;
  return player;
}

std::vector<EventLavaQuestUser> EventLavaQuestManager::GetListUserStart(int length) const {
  // The player comes first and is in the list however small `length` is.
  std::vector<EventLavaQuestUser> users = {userPlayer()};
  for (const EventLavaQuestUser& bot : saveData.listUser)
    if (int(users.size()) < length) users.push_back(bot);
  return users;
}

bool EventLavaQuestManager::IsNextRunTooLate() const {
  const int64_t wait = IsWaiting() ? std::max<int64_t>(0, WaitEnd() - TimeOnline::Now()) : 0;
  // The rest of a wait is taken off first. With 50 minutes left and 20 still to wait, 30 minutes
  // are compared with LEAST_TIME.
  return GetRemainTime() - wait < LEAST_TIME;
}

// saveLevel is the highest level when the run began, or the one reached by its last counted win.
// If a win that wasn't counted has taken MaxLevelPlayed beyond it, say to 42 over 41, a loss
// doesn't end the run.
bool EventLavaQuestManager::EndsWithLoss() const { return IsRunning() && saveData.saveLevel >= GameData::I->MaxLevelPlayed(); }

// ---- A run

// The run has changed: it will be saved, and screens and the home's button show it anew.
void EventLavaQuestManager::Tell() {
  SetDataChanged();
  OnUpdateLavaQuest();
  Home::UpdateButton(eButtonMainType::LavaQuest);
}

void EventLavaQuestManager::StartChallenge() {
  if (!CanStart()) return;
  // Clears without Tell, so that nobody is shown a run that is only half set up.
  ClearRun();
  const auto* row = EventBots::RowFor(listConfigLevelBot, GameData::I->MaxLevelPlayed());
  // The player takes one place of the team, the computed players the others.
  saveData.Gather(teamSize - 1, row ? row->levelBot : std::vector<float>(), saveData.Now());
  saveData.challengeInProgress = true;
  saveData.durationChallenge = TimeOnline::Now() + std::min(RUN_TIME, GetRemainTime());  // After the event's end no win counts.
  saveData.numMatch++;
  GameData::I->CountJoinedEvent();
  saveData.saveLevel = GameData::I->MaxLevelPlayed();
  Tell();
}

void EventLavaQuestManager::ResetSetting() {
  ClearRun();
  Tell();
}

// Leaves the prize, the waits, numMatch and hasRunOut as they are. An unclaimed share and the
// notice of a run that ran out thus survive a reset.
void EventLavaQuestManager::ClearRun() {
  saveData.listUser.clear();
  saveData.levelChallenge = saveData.shownChallenge = 0;
  saveData.durationChallenge = saveData.saveLevel = -1;
  saveData.challengeInProgress = saveData.challengeCompleted = false;
}

void EventLavaQuestManager::SetShown() {
  saveData.shownChallenge = saveData.levelChallenge;
  saveData.isTutorial = false;
  SetDataChanged();
}

// Answers true only once for each run that ran out, since asking removes the mark.
bool EventLavaQuestManager::TakeRunOut() {
  if (!saveData.hasRunOut) return false;
  saveData.hasRunOut = false;
  SetDataChanged();
  return true;
}

void EventLavaQuestManager::AddLevelChallenge() {
  if (!IsRunning()) return;
  saveData.levelChallenge++;
  // The others must jump or fall before the share is worked out below, as it depends on how many
  // win.
  saveData.Follow(saveData.levelChallenge, PercentThatReach(saveData.levelChallenge), saveData.Now());
  if (saveData.levelChallenge == numberOfLevels) {
    saveData.challengeInProgress = false;
    saveData.challengeCompleted = true;
    const int share = CalculateRewardPerPlayer();
    // The share is only kept in the record here. The player gets it through Claim, which may come
    // much later.
    saveData.listReward = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, share, ePrimitiveRewardAddType::Item)};
  }
  Tell();
}

// Varies the table's number by chance.
int EventLavaQuestManager::PercentThatReach(int rock) const {
  constexpr int LEAST_MARGIN = 5, MARGINS_END = 15;
  Random& random = Random::Game();
  const int margin = random.Range(LEAST_MARGIN, MARGINS_END);
  const bool isFewer = random.Range(0, 100) < 50;
  const auto row = std::ranges::find(lstRatioWin, rock, &ConfigEventLavaQuestBotWinLose::stage);
  // A rock without a row lets everybody through. With 80 in the table and a margin of 7, the
  // result is 73 or 87, each equally likely.
  if (row == lstRatioWin.end()) return 100;
  return row->ratioWin + (isFewer ? -margin : margin);
}

GivenRewards EventLavaQuestManager::Claim() {
  const std::vector<PrimitiveRewardInfo> share = saveData.listReward;
  if (share.empty()) return {};
  // The share is removed and the wait begun before the coins are given, so a second call finds an
  // empty list and gives nothing.
  saveData.listReward.clear();
  StartNextTimeChallenge(eWait::AfterWin);
  return GiveMarked(share, eTLocationType::Event, eTEarnLocation::event_lava);
}

// ---- Times

int64_t EventLavaQuestManager::LengthOf(eWait wait) const {
  int minutes = 0;
  FromText(KeyDict.Get(wait == eWait::AfterWin ? KEY_CONFIG_WAIT_TIME_WIN : KEY_CONFIG_WAIT_TIME_LOSE), minutes);
  // The config counts in minutes, the clock in seconds: 30 becomes 1800.
  return int64_t(minutes) * 60;
}

int64_t EventLavaQuestManager::RunEnd() const { return Lasting::End(saveData.durationChallenge, RUN_TIME); }
int64_t EventLavaQuestManager::WaitEnd() const {
  // The two waits can differ in length, so the flag that StartNextTimeChallenge has set decides
  // which one applies.
  return Lasting::End(saveData.nextChallenge, LengthOf(saveData.isWaitNextChallenge ? eWait::AfterWin : eWait::AfterFall));
}

// Doesn't clear the run. After a fall its rocks and players are still needed to show what
// happened, until CheckTimes or a new run clears them.
void EventLavaQuestManager::StartNextTimeChallenge(eWait wait) {
  if (wait == eWait::AfterWin) saveData.isWaitNextChallenge = true;
  else saveData.isNextChallengeTime = true;
  saveData.nextChallenge = TimeOnline::Now() + LengthOf(wait);
  Tell();
}

Routine EventLavaQuestManager::CRCheckTimes() {
  while (true) {
    CheckTimes();
    co_await RealSeconds(1);
  }
}

void EventLavaQuestManager::CheckTimes() {
  // Until the server's time is known, neither a wait nor a run may end.
  if (!TimeOnline::IsServerTimeReady()) return;
  if (IsWaiting() && TimeOnline::Now() >= WaitEnd()) {
    // Must be asked before the flags are cleared, because a loss is recorded in
    // isNextChallengeTime.
    const bool hasUnseenFall = HasFallen();
    saveData.isNextChallengeTime = saveData.isWaitNextChallenge = false;
    if (hasUnseenFall) ResetSetting();  // The player may begin anew, so the fall needn't be shown any more.
    else Tell();
  }
  if (IsRunning() && !IsTakenOff() && TimeOnline::Now() >= RunEnd()) {
    // Running out of time isn't a fall: no wait begins. The mark is set before ResetSetting, whose
    // Tell has the record saved, and ClearRun leaves it standing.
    saveData.hasRunOut = true;
    ResetSetting();
  }
}

// ---- Levels

// While a run lasts, levels have a starry sky behind them, unless no win can count for lack of a network.
void EventLavaQuestManager::DressLevel() {
  RollixController* session = RollixController::I;
  const bool isNormal = session->levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  // Both flags are written at each load, also with false, so they follow the state of the run at
  // that moment.
  session->isSpaceQuest = session->hasShowBackgroundGalaxy = isNormal && IsAvailable() && IsRunning() && DeviceInfo::Online();
}

void EventLavaQuestManager::OnLevelWon(bool) {
  // The time may have run out during the level. Then the run is closed first, and this win doesn't
  // count for it.
  CheckTimes();
  if (!IsRunning()) return;
  saveData.saveLevel = GameData::I->MaxLevelPlayed() + 1;  // MaxLevelPlayed doesn't include this win yet.
  AddLevelChallenge();
  EventTracking::TrackEventSpaceQuestMilestone(true, saveData.numMatch, saveData.levelChallenge);
}

void EventLavaQuestManager::OnLevelLost() {
  if (DeviceInfo::Online()) OnLossFound();
}

// UndecidedLoss has noted only a loss that counts. So it does, even if this start of the game has no network.
void EventLavaQuestManager::OnLossFound() {
  CheckTimes();
  if (!EndsWithLoss()) return;
  // From here on the player waits. The rocks reached stay in the record, so the tracking below can
  // report the next one as missed: with 3 reached, it sends 4.
  StartNextTimeChallenge(eWait::AfterFall);
  SaveGameManager::I->SaveInPlaceAsync();  // Ending the game right now doesn't undo the fall.
  EventTracking::TrackEventSpaceQuestMilestone(false, saveData.numMatch, saveData.levelChallenge + 1);
}

// Only tells what leaving the level would cost, and changes nothing. The network is asked here as
// in OnLevelLost, so no loss is announced that wouldn't count.
eLevelLoss EventLavaQuestManager::LostByLeaving() const {
  const bool countsLevels = IsAvailable() && DeviceInfo::Online() && LevelEventCollect::CanCollect();
  return countsLevels && EndsWithLoss() ? eLevelLoss::Streak : eLevelLoss::None;
}

// Shows how many rocks the player has reached, also if there are none yet.
LevelStake EventLavaQuestManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 280;
  LevelStake stake = LevelStake::Of("Emblems/SpaceQuest", 1, PRIORITY);
  // A player who hasn't reached a rock yet would still fall out of the run, but has no number to lose.
  stake.amount = saveData.levelChallenge > 0 ? std::to_string(saveData.levelChallenge) : "";
  return stake;
}

// ---- The life of the event

bool EventLavaQuestManager::GoesOnInNextWindow() const { return IsRunning() && TimeOnline::Now() < RunEnd(); }

bool EventLavaQuestManager::HandleConfig() {
  // Only reports a value that isn't a number, and doesn't stop the event. An empty waiting time
  // does so below, while challengeReward replaces an unusable pot.
  FirstWithoutNumber(KeyDict, {KEY_CONFIG_WAIT_TIME_LOSE, KEY_CONFIG_WAIT_TIME_WIN, KEY_CONFIG_REWARD_AMOUNT}).Tell();
  for (const char* key : {KEY_CONFIG_WAIT_TIME_LOSE, KEY_CONFIG_WAIT_TIME_WIN})
    if (KeyDict.Get(key).empty()) {
      Log::Error(Text::Format("Event {0}: {1} is empty!", NameOf(TYPE), key));
      return false;
    }
  listConfigLevelBot = GetConfig<ConfigLevelBot>(KEY_CONFIG_BOT_URL);
  lstRatioWin = GetConfig<ConfigEventLavaQuestBotWinLose>(KEY_CONFIG_RATIO_WIN_URL);
  // Both tables are needed: one to gather the players, the other to decide how many reach each
  // rock.
  return !listConfigLevelBot.empty() && !lstRatioWin.empty();
}
