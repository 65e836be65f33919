// WeeklyContestManager.cpp: the weeks, points and prizes of the weekly contest.
#include "events/contest/WeeklyContestManager.h"

#include "config/GlobalLooks.h"
#include "engine/core/Log.h"
#include "events/contest/WeeklyContestPopups.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/OwedPrizes.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/home/IconNotifyManager.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "player/GameData.h"
#include "player/times/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"
#include "social/rankings/RankingPage.h"

using enum eUserLeagueState;

FIELDS_OF(WeeklyContestEventConfig, userLevel, nameGuestBot, levelBot)
FIELDS_OF(WeeklyContestManager, saveData)
METHODS_OF(WeeklyContestManager, ChestSetChestEndTime, State)
const eDynamicEventType WeeklyContestManager::TYPE = eDynamicEventType::WeeklyContest;

void WeeklyContestManager::Awake() {
  Home::SetStep(eHomeStep::WeeklyContest, {.run = &WeeklyContestTutorialHandPopup::CRShowAtHome,
                                           .priority = &WeeklyContestTutorialHandPopup::PriorityAtHome,
                                           .needsNetwork = true});
  Home::OnStartPass.Add(this, &WeeklyContestManager::CheckAndRefreshStatus);
  OnBoardChanged.Add(this, &WeeklyContestManager::TellRanking);
}

void WeeklyContestManager::TellRanking() { RankingPage::OnChanged(); }

// ---- The standings

std::vector<BotPlayerData> WeeklyContestManager::GetListPlayer(int fromRank, int toRank) const {
  std::vector<BotPlayerData> chosen = Players();
  std::erase_if(chosen, [=](const BotPlayerData& player) { return player.Rank < fromRank || player.Rank > toRank; });
  return chosen;
}

void WeeklyContestManager::SetSeen() {
  for (BotPlayerData& player : saveData.currentList) player.OldScore = player.Score;
  SetDataChanged();
}

std::vector<BotPlayerData> WeeklyContestManager::GenerateBotData(int amount) const {
  const int nextLevel = GameData::I->MaxLevelPlayed() + 1;
  auto row = std::ranges::find_if(eventConfigs, [nextLevel](const WeeklyContestEventConfig& config) {
    return config.userLevel.x <= nextLevel && nextLevel <= config.userLevel.y;
  });
  return bots.Make(amount, row == eventConfigs.end() ? std::vector<float>() : row->levelBot, saveData.Now());
}

void WeeklyContestManager::UpdateBotScore() {
  if (!TimeOnline::IsServerTimeReady()) return;
  std::vector<BotPlayerData>& players = saveData.currentList;
  const int missing = MAX_USER_AMOUNT - int(players.size());  // Only a damaged record lacks some.
  if (missing > 0) std::ranges::copy(GenerateBotData(missing), std::back_inserter(players));
  bool hasAnybodyScored = false;
  if (!IsTakenOff()) {
    const bool isOnline = bots.hasCaughtUp;  // What comes first is the time while the game was closed.
    bots.hasCaughtUp = true;
    hasAnybodyScored = bots.Grow(players, ContestTime(), isOnline);
  }
  if (!hasAnybodyScored && missing <= 0) return;
  saveData.SortPlayerList();
  SetDataChanged();
  OnBoardChanged();
}

// ---- From Monday to Monday

static constexpr int64_t WEEK = 7 * DateTime::SECONDS_PER_DAY;
static constexpr int64_t SHORTEST_CONTEST = 2 * DateTime::SECONDS_PER_DAY, LONGEST_CONTEST = WEEK + SHORTEST_CONTEST;

// The Monday with which a contest ends that begins now. If there are less than two days until the next one, it is the Monday
// after that: else one win on a Sunday evening would take the first place.
static int64_t MondayOfEnd() {
  DateTime day = TimeOnline::DateTimeZoneToday().AddDays(1);
  while (day.Weekday() != 1) day = day.AddDays(1);
  const bool isTooSoon = day.Seconds() - TimeOnline::WallClock() < SHORTEST_CONTEST;
  return day.Seconds() + (isTooSoon ? WEEK : 0);
}

// If a clock was ahead when the contest began, the Monday that was noted then may be weeks away. Whole weeks are taken off
// until the contest lasts no longer than any other. All times are on the player's wall clock.
static int64_t WithoutSpareWeeks(int64_t monday, int64_t now) {
  const int64_t tooLate = monday - Lasting::End(monday, LONGEST_CONTEST, now);
  const int64_t weeksTooLate = (tooLate + WEEK - 1) / WEEK;
  return monday - weeksTooLate * WEEK;
}

int64_t WeeklyContestManager::EndOfContest() const {
  return TimeOnline::Stopwatch(TimeOnline::UtcAt(WithoutSpareWeeks(saveData.endTime, TimeOnline::WallClock())));
}

// The time by which computed players score. It stands still at the contest's end.
int64_t WeeklyContestManager::ContestTime() const {
  const int64_t secondsSinceEnd = std::max<int64_t>(0, TimeOnline::Stopwatch() - EndOfContest());
  const int64_t endOfWindow = saveData.EndOfWindow();
  return Lasting::TimeSince(saveData.startTime, std::min(saveData.Now() - secondsSinceEnd, endOfWindow));
}

void WeeklyContestManager::CheckAndRefreshStatus() {
  if (State() != None && !IsUnlocked()) {
    ClearContest();
    return OnBoardChanged();
  }
  if (State() == Ended || !TimeOnline::IsServerTimeReady()) return;  // The device's clock alone ends no contest.
  if (State() == None) {
    if (IsAvailable() && IsEventReady(true)) StartNewEvent();
    return;
  }
  UpdateBotScore();
  if (EndOfContest() <= TimeOnline::Stopwatch()) EndCurrentEvent();
}

Routine WeeklyContestManager::CRWatch() {
  while (true) {
    CheckAndRefreshStatus();
    co_await RealSeconds(1);
  }
}

void WeeklyContestManager::StartNewEvent() {
  constexpr int SECONDS_BEHIND_OTHERS = 1000;  // With no points yet, the player is the last.
  std::vector<BotPlayerData> players = GenerateBotData(MAX_USER_AMOUNT - 1);
  BotPlayerData& own = players.emplace_back();
  own.SetPlayerLooks();
  own.LastTimeUpdate = saveData.Now() + SECONDS_BEHIND_OTHERS;
  saveData.Begin(std::move(players), MondayOfEnd(), rewardConfigs);
  SetDataChanged();
  SetIsShowNotify(true);
  EventTracking::TrackEventWeeklyContestStart();
  OnBoardChanged();
}

void WeeklyContestManager::EndCurrentEvent() {
  saveData.End();
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();  // The result stays as the player sees it now.
  SetIsShowNotify(true);
  OnBoardChanged();
}

void WeeklyContestManager::ClearContest() {
  saveData.Clear();
  SetDataChanged();
  SetIsShowNotify(false);
}

void WeeklyContestManager::ChestSetChestEndTime(int seconds) {
  saveData.endTime = TimeOnline::WallClock() + seconds;
  SetDataChanged();
  Log::Info("Add cheat endTime: " + std::to_string(EndOfContest()));
}

// ---- Points

void WeeklyContestManager::OnLevelWon(bool) {
  CheckAndRefreshStatus();  // First: a contest that is over takes no more points.
  // The player hasn't claimed the prize of the last contest yet. The home shows it, and the next contest begins with this win.
  if (IsEnded()) {
    const GivenRewards prize = Claim(eShow::Nothing);
    if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, prize);
  }
  const auto own = std::ranges::find_if(saveData.currentList, &BotPlayerData::IsPlayer);
  if (own == saveData.currentList.end()) return;
  constexpr bool HAS_FIRST_TRY = false;
  const int points = GlobalLooks::GetEventMultiValue(own->MultiBonusScore, HAS_FIRST_TRY);
  LevelEventCollect::SetCollect(TYPE, points);
  own->Score += points;
  own->PlusMultiBonusScore();
  own->LastTimeUpdate = ContestTime();
  saveData.SortPlayerList();
  SetDataChanged();
  OnBoardChanged();
}

LevelStake WeeklyContestManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 130;
  return LevelStake::Of("Emblems/WeeklyContest", LevelEventCollect::GetCollectAmount(TYPE), PRIORITY);
}

std::vector<float> WeeklyContestManager::GetEventProgress() const {
  const BotPlayerData* own = Player();
  if (!own) return {};
  return {own->Rank < 1 ? 0 : 1 - std::min(1.0f, float(own->Rank - 1) / (MAX_USER_AMOUNT - 1))};
}

// ---- Prizes

const WeeklyContestRewardConfig* WeeklyContestManager::PrizeOf(int rank) const {
  const bool isContestOfOlderGame = saveData.prizes.empty();
  for (const WeeklyContestRewardConfig& row : isContestOfOlderGame ? rewardConfigs : saveData.prizes)
    if (row.rank.x <= rank && rank <= row.rank.y) return &row;
  return nullptr;
}
std::vector<PrimitiveRewardInfo> WeeklyContestManager::GetRewardList(int rank) const {
  const WeeklyContestRewardConfig* row = PrizeOf(rank);
  return row ? row->Rewards() : std::vector<PrimitiveRewardInfo>();
}
eChestType WeeklyContestManager::GetChestType(int rank) const {
  const WeeklyContestRewardConfig* row = PrizeOf(rank);
  return row ? Parse<eChestType>(row->chest, true).value_or(eChestType::None) : eChestType::None;
}

bool WeeklyContestManager::HasPrize() const { return IsEnded() && Player() && !GetRewardList(Player()->Rank).empty(); }

// Gives the player's prize in a contest that is over, and forgets the contest.
GivenRewards WeeklyContestManager::PayResult() {
  const BotPlayerData* own = Player();
  const int rank = own ? own->Rank : 0;
  if (own) EventTracking::TrackEventWeeklyContestEnd(own->Score, rank);
  const std::vector<PrimitiveRewardInfo> prize = GetRewardList(rank);
  ClearContest();
  return GiveMarked(prize, eTLocationType::progression, eTEarnLocation::weekly_contest);
}

GivenRewards WeeklyContestManager::Claim(eShow show) {
  const bool hasTable = !saveData.prizes.empty() || !rewardConfigs.empty();
  if (!IsEnded() || !hasTable) return {};
  const eChestType chest = GetChestType(Player() ? Player()->Rank : 0);
  const GivenRewards given = PayResult();
  if (show == eShow::Chest) BaseChestRewardPopup::ShowGiven(given, {.chestType = chest});
  CheckAndRefreshStatus();
  const bool hasNextBegun = State() != None;  // That has told everybody.
  if (!hasNextBegun) OnBoardChanged();
  return given;
}

// ---- For the screens

bool WeeklyContestManager::CanShowTutorial() const {
  return IsAvailable() && IsEventReady(true) && State() == Started && !saveData.isShowTutorial;
}

void WeeklyContestManager::SetIsShowTutorial() {
  saveData.isShowTutorial = true;
  SetDataChanged();
}

bool WeeklyContestManager::IsLeadDue() const { return HasPrize() && saveData.leadDay != TimeOnline::Today(); }
void WeeklyContestManager::SetHasLed() {
  saveData.leadDay = TimeOnline::Today();
  SetDataChanged();
}

void WeeklyContestManager::SetIsShowNotify(bool show) {
  if (saveData.isShowNotify != show) {
    saveData.isShowNotify = show;
    SetDataChanged();
  }
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::WEEKLY_CONTEST);
}

// ---- The life of the event

bool WeeklyContestManager::LoadTables(const std::string& eventId) {
  eventConfigs = GetConfigOf<WeeklyContestEventConfig>(eventId, KEY_CONFIG_EVENT_URL);
  rewardConfigs = GetConfigOf<WeeklyContestRewardConfig>(eventId, KEY_CONFIG_REWARD_URL);
  return !eventConfigs.empty() && !rewardConfigs.empty();
}

// The next window begins, since Monday has passed while the game was closed, or since the calendar has changed. A contest
// that still runs ends as it stands.
void WeeklyContestManager::PayOwed(const std::string& window) {
  const bool isAnythingOwed = State() != None || !saveData.owedPlaces.empty();
  if (isAnythingOwed) LoadTables(window);
  if (State() == Started) {
    UpdateBotScore();
    EndCurrentEvent();
  }
  if (IsEnded()) PayResult();
  PayLate();
  ClearContest();
}

void WeeklyContestManager::OnRunning() {
  CheckAndRefreshStatus();
  PayLate();
}

void WeeklyContestManager::PayLate() {
  GiveLate(saveData.owedPlaces, eTLocationType::progression, eTEarnLocation::weekly_contest,
           [this](int place) { return GetRewardList(place); });
}

bool WeeklyContestManager::HandleConfig() { return LoadTables(EventInfo->id); }

// The server's calendar doesn't have the event any more. A contest that has begun goes on, and its prize can be claimed.
void WeeklyContestManager::OnNotFound() {
  bool goesOn = State() != None && LoadTables(Record().eventId);
  SetEventStatus(goesOn ? eEventStatus::Running : eEventStatus::Closed);
}

void WeeklyContestManager::OnAllDataLoaded() {
  if (!IconNotifyManager::I) return;
  // The badge stays until the player has claimed the prize.
  IconNotifyManager::I->RegisterSourceIconNotify(
      IconNotifyType::WEEKLY_CONTEST, [] { return I->saveData.isShowNotify || I->HasPrize(); }, [] { return I->HasPrize(); });
  IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::WEEKLY_CONTEST);
}
