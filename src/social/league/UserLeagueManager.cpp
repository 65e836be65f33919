// UserLeagueManager.cpp: the course of the races, what counts in them, and their prizes.
#include "social/league/UserLeagueManager.h"

#include "config/BoosterType.h"
#include "config/GlobalLooks.h"
#include "config/eButtonMainType.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "level/config/LevelConfig.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/result/WonLevel.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/OwedPrizes.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/api/OnlineManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"
#include "social/league/UserLeagueAtHome.h"
#include "startup/GameManager.h"

// Runs one league race after another through the states None, Started and Ended, and gives the
// prizes. CRWatch and the hooks of a won level lead to CheckAndRefreshStatus, which begins a race,
// lets the opponents score up to now and closes the race when its time is over. EndCurrentEvent
// moves a finished race into the PastRace half of the save, where its result waits until it is
// left or settled. Points gather in LevelEventCollect during a level and reach the race through
// AddScore.
FIELDS_OF(UserLeagueEventConfig, League, Time, NameGuestBot, LevelBot)
FIELDS_OF(UserLeagueManager::SaveData, State, Result, IsJoinEvent, IsShowTutorialFirstTime, IsClaimed, IsResultShown, IsUntold,
          IsResultWaiting, StartTime, EndTime, CurrentEvent, CurrentLeague, CurrentList, Prizes, LastEvent, LastLeague, LastList,
          LastPrizes, OwedPlaces, MaxLeague)
FIELDS_OF(UserLeagueManager, saveData, userLeagueAssetConfig)
METHODS_OF(UserLeagueManager, CurrentRank, CurrentScore, LastRank, CheatUserLeagueEnd)
const eDynamicEventType UserLeagueManager::TYPE = eDynamicEventType::UserLeague;

using enum eUserLeagueState;
static constexpr int64_t MINUTE = 60;  // seconds

static int64_t Now() { return TimeOnline::Stopwatch(); }

void UserLeagueManager::Awake() { UserLeagueAtHome::HandInSteps(); }

// ---- Questions

int64_t UserLeagueManager::EndOfRace() const { return Now() + RemainTimeSeconds(); }

// The result is asked for first, because an old one can still wait while the next race runs. When
// the countdown ends, the callback asks again whether the result is missing, since the server's
// time may have become known meanwhile.
void UserLeagueManager::ShowTimeOfRace(TimeBoardItem& board) const {
  if (HasResult()) return board.SetFinished();
  if (IsResultMissing()) return board.SetNoInternet();
  board.SetTimeOfStopwatch(EndOfRace(), Do(&board, [&board] {
    if (I->IsResultMissing()) board.SetNoInternet();
  }));
}

bool UserLeagueManager::IsTimeKnown() const { return IsEventReady(true) && TimeOnline::IsServerTimeReady(); }

// The number behind the result is the step between leagues, so the order of eLeagueType matters.
// The clamp keeps a player who rises from Diamond in Diamond, and one who falls from Stone in
// Stone.
eLeagueType UserLeagueManager::CalculateNextLeague(eLeagueType league, eUserLeagueResultType result) {
  return eLeagueType(Clamp(int(league) + int(result), int(eLeagueType::Stone), int(eLeagueType::Diamond)));
}

// The share of opponents who aren't ahead: rank 1 gives 1, rank 100 gives 1 - 99/99 = 0, and no
// rank gives 0 as well.
std::vector<float> UserLeagueManager::GetEventProgress() const {
  const int rank = HasResult() ? LastRank() : CurrentRank();
  if (rank < 1) return {0.0f};
  const float partAhead = float(rank - 1) / BOT_AMOUNT;
  return {1 - partAhead};
}

// ---- A race

const UserLeagueEventConfig* UserLeagueManager::RowOf(eLeagueType league) const {
  // Null if the table has no row for the league. Callers then go on with the shortest lengths and
  // an empty list of bot levels. The pointer holds only until LoadTables replaces the table.
  auto row = std::ranges::find(eventConfigs, league, &UserLeagueEventConfig::League);
  return row == eventConfigs.end() ? nullptr : &*row;
}

// The length of a race in seconds. It differs a little from the table, so that races end at different times of the day.
static int64_t LengthOf(const UserLeagueEventConfig* row) {
  constexpr float SECONDS_OF_HOUR = 3600;
  constexpr float SHORTEST_SHIFT = 15, LONGEST_SHIFT = 30;  // minutes
  constexpr int64_t SHORTEST_RACE = 15 * MINUTE;
  // With 24 hours in the table and a shift of 20 minutes, a race lasts 86400 - 1200 = 85200 or
  // 87600 seconds. Without a row the length is 0, so the limit below leaves a race of 15 to 30
  // minutes.
  const int64_t length = row ? int64_t(row->Time * SECONDS_OF_HOUR) : 0;
  const int64_t shift = int64_t(Random::Game().Range(SHORTEST_SHIFT, LONGEST_SHIFT) * MINUTE);
  const bool isShorter = Random::Game().Range(0, 2) == 1;
  return std::max(isShorter ? length - shift : length + shift, SHORTEST_RACE);
}

// LastEvent changes only when a joined race ends or the save is reset. After a race without the
// player's points, the same kind can therefore come again.
static eUserLeagueType GetRandomEvent(eUserLeagueType last) {
  std::vector<eUserLeagueType> kinds = {eUserLeagueType::BombRace, eUserLeagueType::LevelRace, eUserLeagueType::StarRace};
  std::erase(kinds, last);
  return Random::Game().Pick(kinds);
}

void UserLeagueManager::StartNewEvent() {
  const eLeagueType league = OnlineManager::I->CurrentLeagueType();
  const UserLeagueEventConfig* row = RowOf(league);
  const int64_t now = Now();
  LeagueRace race;
  race.StartTime = now;
  race.EndTime = now + LengthOf(row);
  race.CurrentEvent = GetRandomEvent(saveData.LastEvent);
  race.CurrentLeague = league;
  race.CurrentList = bots.Make(BOT_AMOUNT, row ? row->LevelBot : std::vector<float>(), now);
  race.CurrentList.push_back(LeagueBoard::MakeOwn(now, MAX_USER_AMOUNT));
  // The race keeps its own copy of the prizes, so a table loaded later doesn't change what this
  // race pays.
  race.Prizes = rewardConfigs;

  // Replaces only the LeagueRace half. The past race stays, so its result can still be shown or
  // told while this race runs.
  static_cast<LeagueRace&>(saveData) = std::move(race);
  saveData.State = Started;
  saveData.Result = eUserLeagueResultType::Stay;
  // Raised only when a race begins. Between the end of a race and the next start, a league reached
  // for the first time is still above MaxLeague, which HasGreatResult relies on.
  saveData.MaxLeague = std::max(saveData.MaxLeague, league);
  SetDataChanged();
  EventTracking::TrackEventUserLeagueStart(NameOf(saveData.CurrentEvent), NameOf(league), NameOf(saveData.MaxLeague));
  SetHasShownNotify(false);
  // Called after the record is complete, so that listeners and the button read the new race.
  OnStartEventUserLeague();
  Home::UpdateButton(eButtonMainType::UserLeague);
}

// The player hasn't been at home since the race before this one. Its prize is given now, since its result is about to be
// forgotten.
void UserLeagueManager::PayWaitingResult() {
  // Has to run before the PastRace half is overwritten, since TakePrize reads the rank and the
  // prizes from there. TakePrize itself gives the prize; OwedPrizes only receives what was given.
  if (!saveData.IsResultWaiting) return;
  GivenRewards given = TakePrize();
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
}

void UserLeagueManager::EndCurrentEvent() {
  PayWaitingResult();
  // Both halves are built before either is assigned, because the past is made from the running
  // race and the next league from the past.
  PastRace past = PastRace::Of(saveData);
  LeagueRace next;
  next.CurrentLeague = CalculateNextLeague(past.LastLeague, past.Result);

  static_cast<PastRace&>(saveData) = std::move(past);
  static_cast<LeagueRace&>(saveData) = std::move(next);
  saveData.State = Ended;
  SetDataChanged();
  // StartNewEvent takes the league from OnlineManager and not from the save, so the new league has
  // to be reported there.
  OnlineManager::I->UpdateLeague(int(saveData.CurrentLeague));
  OnEndEventUserLeague();
  Home::UpdateButton(eButtonMainType::UserLeague);
}

// Forgets all races. The next one begins in the player's league.
void UserLeagueManager::ResetSaveData() {
  // MaxLeague, the tutorial flag and OwedPlaces belong to neither half and survive the reset.
  PayWaitingResult();
  static_cast<LeagueRace&>(saveData) = {.CurrentLeague = OnlineManager::I->CurrentLeagueType()};
  static_cast<PastRace&>(saveData) = {};
  saveData.State = None;
  SetDataChanged();
  Home::UpdateButton(eButtonMainType::UserLeague);
}

// If no race can start now, the state becomes None, and CRWatch tries again each second until the
// time is known.
void UserLeagueManager::CheckStartNewEvent() {
  if (CanStartNewEvent()) StartNewEvent();
  else ResetSaveData();
}

void UserLeagueManager::LeaveResult() {
  // In any other state the next race runs already, and only the mark of the waiting result has to
  // go.
  if (State() == Ended) return CheckStartNewEvent();
  saveData.IsResultWaiting = false;
  SetDataChanged();
}

// True means that the race is up to date, even if nobody has scored. CheckAndRefreshStatus ends a
// race only after that.
bool UserLeagueManager::UpdateBotScore() {
  if (!IsTimeKnown() || State() != Started) return false;
  std::vector<BotPlayerData>& players = saveData.CurrentList;
  // The player's row is restored before the gaps are counted, or a bot would take its place. With
  // 97 rows including the player's, three bots are made.
  if (!LeagueBoard::Own(players)) players.push_back(LeagueBoard::MakeOwn(saveData.RaceTime(), MAX_USER_AMOUNT));
  const UserLeagueEventConfig* row = RowOf(saveData.CurrentLeague);
  const int missing = MAX_USER_AMOUNT - int(players.size());
  if (missing > 0) {
    const std::vector<BotPlayerData> made = bots.Make(missing, row ? row->LevelBot : std::vector<float>(), saveData.RaceTime());
    players.insert(players.end(), made.begin(), made.end());
  }
  bool hasChanged = false;
  // While the event is taken off, the opponents stand still, but the list is still filled and
  // sorted, and the race can still end.
  if (!IsTakenOff()) {
    // The old value is read before the flag is set, so Grow can tell a first call from the later
    // ones.
    const bool hasCaughtUp = bots.hasCaughtUp;
    bots.hasCaughtUp = true;
    hasChanged = bots.Grow(players, saveData.RaceTime(), hasCaughtUp);
  }
  LeagueBoard::Sort(players);
  SetDataChanged();
  // Comes after the sort, so that listeners such as the button at home read the final places.
  if (hasChanged) OnBoardChanged();
  return true;
}

void UserLeagueManager::SetSeen() {
  SetTutorialShown();  // The player has found the way here, so no lesson needs to show it.
  // A result that was seen but not claimed is no longer great, so the home doesn't open its screen
  // by itself again.
  if (HasResult()) saveData.IsResultShown = true;
  else saveData.NoteSeen();
}

void UserLeagueManager::CheckAndRefreshStatus() {
  if (State() != None && !IsUnlocked()) return ResetSaveData();
  // No return here: a race that has just begun goes through the steps below too.
  if (State() == None && CanStartNewEvent()) StartNewEvent();
  if (State() != Started) return;
  const bool isUpToDate = UpdateBotScore();  // Else the opponents haven't scored to the end, and the result has to wait.
  const bool isOver = RemainTimeSeconds() < 1;
  if (!isUpToDate || !isOver) return;
  // Only a race with the player's points leaves a result. Otherwise the state never becomes Ended,
  // and the next race follows directly.
  if (saveData.IsJoinEvent) EndCurrentEvent();
  else CheckStartNewEvent();
}

// Lets the opponents score once a minute, and begins and ends races as soon as the time is known.
Routine UserLeagueManager::CRWatch() {
  // Zero makes the first round score at once. Later rounds score once a minute, but the end of the
  // race is checked each second. While the time is unknown, nextScores stays as it is, so the
  // check is repeated every second. In the state Ended the loop only waits.
  int64_t nextScores = 0;
  while (true) {
    const bool hasNoRace = State() == None;
    const bool isRaceDue = State() == Started && (RemainTimeSeconds() < 1 || Now() >= nextScores);
    if ((hasNoRace || isRaceDue) && IsTimeKnown()) {
      CheckAndRefreshStatus();
      nextScores = Now() + MINUTE;
    }
    co_await Seconds(1);
  }
}

void UserLeagueManager::CheatUserLeagueEnd(int seconds) {
  // Counts from the race's own time. The race isn't ended here, but by the next
  // CheckAndRefreshStatus that finds less than a second left.
  saveData.EndTime = saveData.RaceTime() + seconds;
  SetDataChanged();
  Log::Info("Add cheat endTime: " + std::to_string(saveData.EndTime));
}

void UserLeagueManager::SetTutorialShown() {
  saveData.IsShowTutorialFirstTime = true;
  SetDataChanged();
}

// ---- What counts
// In a level race a won level brings a point, and three or more at the first try. A bomb race counts the same, and also each
// bomb that is used. A star race counts stars.

void UserLeagueManager::OnBoosterUsed(bool isBot, BoosterType type, Vec3) {
  const bool isBombOfPlayer = !isBot && type == BoosterType::ColorBomb;
  const bool doesCount = isBombOfPlayer && saveData.CurrentEvent == eUserLeagueType::BombRace;
  // The point is only collected here. It enters the race when OnLevelWon passes the collected
  // amount to AddScore.
  if (doesCount && LevelEventCollect::CanCollect() && IsAvailableToCollect()) LevelEventCollect::AddCollect(TYPE, 1);
}

// Begins the next race before the player has seen the result of the last one. A great result still waits for the player at
// home.
void UserLeagueManager::LeaveUnseen() {
  if (!HasGreatResult()) return SettleUntold();
  // StartNewEvent leaves the state Ended and raises MaxLeague. This flag keeps HasResult and
  // HasGreatResult true in spite of both, so it is set first.
  saveData.IsResultWaiting = true;
  StartNewEvent();
}

void UserLeagueManager::OnPreWin() {
  CheckAndRefreshStatus();  // The race may have ended while the game slept. Then this level counts in the next one.
  // Points need the state Started, so a race that waits with its result has to give way to the
  // next one before this level is counted.
  if (State() == Ended && CanStartNewEvent()) LeaveUnseen();
  // Stars are counted in OnLevelWon instead.
  if (!IsAvailableToCollect() || saveData.CurrentEvent == eUserLeagueType::StarRace) return;
  const int pointsAtFirstTry = GlobalLooks::GetMultiValue(LevelStatus::Now().Difficulty(), 3, 4, 5, 6);
  // In a bomb race this adds to the bombs already collected: two bombs and a later try make 2 + 1
  // = 3 points.
  LevelEventCollect::AddCollect(TYPE, GameManager::IsFirstTryCurLevel ? pointsAtFirstTry : 1);
}

void UserLeagueManager::OnLevelWon(bool) {
  if (State() == None) return CheckAndRefreshStatus();
  if (State() != Started) return;
  const bool areStarsCounted = saveData.CurrentEvent == eUserLeagueType::StarRace && IsAvailableToCollect();
  // Sets the amount instead of adding to it, so it is exactly the stars of this level. In the
  // other races the amount comes from OnBoosterUsed and OnPreWin, which must have run before.
  if (areStarsCounted) LevelEventCollect::SetCollect(TYPE, GameManager::I->GetStar());
  AddScore(LevelEventCollect::GetCollectAmount(TYPE));
}

// Takes CurrentEvent and not ShownEvent, because a level counts in the running race even while an
// older result waits.
LevelStake UserLeagueManager::GetLevelStake(bool) const {
  return LevelStake::Of(userLeagueAssetConfig->GetSpriteTarget(saveData.CurrentEvent), LevelEventCollect::GetCollectAmount(TYPE),
                        190);
}

void UserLeagueManager::OnMoreStars(int stars) {
  if (!saveData.IsJoinEvent || saveData.CurrentEvent != eUserLeagueType::StarRace || !IsAvailableToCollect()) return;
  LevelEventCollect::AddCollect(TYPE, stars);
  // Only the additional stars are passed on, since OnLevelWon has already scored the others. If 2
  // were scored and 1 is added, the collected amount becomes 3 and the race gets 1.
  AddScore(stars);
}

void UserLeagueManager::AddScore(int points) {
  // Points that arrive after the end are dropped, and the race is closed if the time is known.
  if (RemainTimeSeconds() < 1) return CheckAndRefreshStatus();
  saveData.AddPoints(points);
  // Lets the opponents score and sorts the list, so the player's new points show in the rank.
  CheckAndRefreshStatus();
}

// ---- Prizes

const UserLeagueRewardConfig* UserLeagueManager::PrizeOf(int rank) const {
  // While a result waits, any rank is looked up in the prizes of the past race, even if a new race
  // runs already.
  const std::vector<UserLeagueRewardConfig>& prizes = HasResult() ? saveData.LastPrizes : saveData.Prizes;
  const bool isRaceOfOlderGame = prizes.empty();
  return FindPrize(isRaceOfOlderGame ? rewardConfigs : prizes, rank);
}

std::vector<PrimitiveRewardInfo> UserLeagueManager::GetRewardList(int rank) const {
  const UserLeagueRewardConfig* row = PrizeOf(rank);
  return row ? row->Rewards() : std::vector<PrimitiveRewardInfo>();
}

// None if the rank has no prize, or if the table's chest name isn't found in eChestType.
eChestType UserLeagueManager::GetChestReward(int rank) const {
  const UserLeagueRewardConfig* row = PrizeOf(rank);
  const auto* chest = row ? NamesOf(eChestType()).Find(row->Chest, true) : nullptr;
  return chest ? eChestType(chest->value) : eChestType::None;
}

bool UserLeagueManager::HasPrize() const { return HasResult() && !saveData.IsClaimed && !GetRewardList(LastRank()).empty(); }

bool UserLeagueManager::HasGreatResult() const {
  constexpr int LAST_GREAT_PLACE = 10;
  const bool isSeenButUnclaimed = saveData.IsResultShown && !saveData.IsClaimed;
  if (!HasResult() || isSeenButUnclaimed) return false;
  const bool isNewLeague = saveData.CurrentLeague > saveData.MaxLeague;
  // A 30th place is great if it leads into a league above MaxLeague. Once LeaveUnseen has begun
  // the next race, only IsResultWaiting still shows that.
  return saveData.IsResultWaiting || LastRank() <= LAST_GREAT_PLACE || isNewLeague;
}

GivenRewards UserLeagueManager::TakePrize() {
  if (!HasResult() || saveData.IsClaimed) return {};
  const int rank = LastRank();
  const std::vector<PrimitiveRewardInfo> prize = GetRewardList(rank);
  // Set before the prize is given, so a second call returns empty. It is also set when the rank
  // has no prize.
  saveData.IsClaimed = true;
  EventTracking::TrackEventUserLeagueEnd(NameOf(saveData.LastEvent), LeagueBoard::OwnScore(saveData.LastList), rank,
                                         NameOf(saveData.LastLeague), NameOf(saveData.MaxLeague));
  return GiveMarked(prize, eTLocationType::Event, eTEarnLocation::event_userleague);
}

void UserLeagueManager::Claim(Action<> onEnd) {
  GivenRewards given = TakePrize();
  if (given.IsEmpty()) return onEnd();
  // TakePrize leaves the result in place, so the rank and its chest can still be read. The caller
  // has to leave the result afterwards.
  BaseChestRewardPopup::ShowGiven(given, {.chestType = GetChestReward(LastRank()), .onEnd = onEnd});
}

GivenRewards UserLeagueManager::Settle() {
  // The prize comes first: LeaveResult ends HasResult, and without it TakePrize gives nothing.
  GivenRewards given = TakePrize();
  LeaveResult();
  return given;
}

void UserLeagueManager::SettleUntold() {
  // Added, not assigned, as the home may not yet have shown the prize of an earlier race.
  untoldPrize.Add(OwedPrizes::ForHome(Settle()));
  // If no new race could start, Settle has cleared the past race. Then there is no rank, and
  // nothing is left to tell.
  saveData.IsUntold = LastRank() > 0;
  SetDataChanged();
}

void UserLeagueManager::SetTold() {
  saveData.IsUntold = false;
  SetDataChanged();
}

// ---- The life of the event

void UserLeagueManager::RegisterCallback() {
  ListenUntilOver(LevelEvents::OnBoosterActiveCompleted, &UserLeagueManager::OnBoosterUsed);
  ListenUntilOver(WonLevel::OnMoreStars, &UserLeagueManager::OnMoreStars);
}

bool UserLeagueManager::LoadTables(const std::string& eventId) {
  eventConfigs = GetConfigOf<UserLeagueEventConfig>(eventId, KEY_CONFIG_EVENT_URL);
  rewardConfigs = GetConfigOf<UserLeagueRewardConfig>(eventId, KEY_CONFIG_REWARD_URL);
  // Both tables are needed: one gives the races their length and opponents, the other their
  // prizes.
  return !eventConfigs.empty() && !rewardConfigs.empty();
}

void UserLeagueManager::OnRunning() {
  // The tables must be loaded by now, since a race may begin here. The check of crWatch below
  // keeps a second call from starting a second watch.
  CheckAndRefreshStatus();
  PayLate();
  if (!crWatch.Running()) crWatch = StartRoutine(CRWatch());
}

void UserLeagueManager::PayLate() {
  GiveLate(saveData.OwedPlaces, eTLocationType::Event, eTEarnLocation::event_userleague,
           [this](int place) { return GetRewardList(place); });
}

void UserLeagueManager::PayOwed(const std::string& window) {
  const bool isAnythingOwed = HasResult() || !saveData.OwedPlaces.empty();
  // Needed before paying, because PrizeOf falls back on the loaded table when the race has no
  // prizes of its own.
  if (isAnythingOwed) LoadTables(window);
  TakePrize();
  PayLate();
}
void UserLeagueManager::TakeOver(const SaveData& last) {
  // The flag is only turned on here, so a player who knows the league from either record isn't
  // taught again.
  if (last.IsShowTutorialFirstTime) saveData.IsShowTutorialFirstTime = true;
  if (saveData.eventId.empty()) ResetSaveData();
}

bool UserLeagueManager::HandleConfig() { return LoadTables(EventInfo->id); }

// The server has no league any more. A race that has begun still runs to its end, and its prize can be claimed.
void UserLeagueManager::OnNotFound() {
  // The id comes from the player's record, whereas HandleConfig takes it from EventInfo. Without a
  // race or without its tables, the event closes.
  if (State() == None || !LoadTables(Record().eventId)) return SetEventStatus(eEventStatus::Closed);
  SetEventStatus(eEventStatus::Running);
  CheckAvailable();
  OnRunning();
}

void UserLeagueManager::CheckSyncData() {
  DynamicEvent::CheckSyncData();
  // If the account's league differs, the running race is given up without a result, and a new one
  // begins in the account's league.
  if (State() == Started && saveData.CurrentLeague != OnlineManager::I->CurrentLeagueType()) CheckStartNewEvent();
  else CheckAndRefreshStatus();
}
