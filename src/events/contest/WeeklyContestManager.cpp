#include "events/contest/WeeklyContestManager.h"

#include "config/GlobalLooks.h"
#include "engine/core/Log.h"
#include "events/contest/WeeklyContestPopups.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/IconNotifyManager.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "player/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "social/rankings/RankingPage.h"

using enum eUserLeagueState;

FIELDS_OF(WeeklyContestEventConfig, userLevel, nameGuestBot, levelBot)
FIELDS_OF(WeeklyContestRewardConfig, rank, chest)
FIELDS_OF(WeeklyContestManager::SaveData, state, startTime, endTime, isShowTutorial, isShowNotify, leadDay, currentList, lastList,
          lastPrizes, owedPlaces, paidPlaces, isPrizePromised)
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

const BotPlayerData* WeeklyContestManager::Player() const {
  auto own = std::ranges::find(Players(), 0, &BotPlayerData::LevelBot);
  return own == Players().end() ? nullptr : &*own;
}

void WeeklyContestManager::SetSeen() {
  for (BotPlayerData& player : saveData.currentList) player.OldScore = player.Score;
  SetDataChanged();
}

// Of equal ones who got there first is first.
void WeeklyContestManager::SortPlayerList(std::vector<BotPlayerData>& players) {
  std::ranges::stable_sort(players, {},
                           [](const BotPlayerData& player) { return std::pair(-player.Score, player.LastTimeUpdate); });
  for (size_t i = 0; i < players.size(); i++) players[i].Rank = int(i) + 1;
}

std::vector<BotPlayerData> WeeklyContestManager::GenerateBotData(int amount) const {
  int next = GameData::I->MaxLevelPlayed() + 1;
  auto row = std::ranges::find_if(
      eventConfigs, [next](const WeeklyContestEventConfig& each) { return each.userLevel.x <= next && next <= each.userLevel.y; });
  return bots.Make(amount, row == eventConfigs.end() ? std::vector<float>() : row->levelBot, saveData.Now());
}

void WeeklyContestManager::UpdateBotScore() {
  if (!TimeOnline::IsServerTimeReady()) return;
  std::vector<BotPlayerData>& players = saveData.currentList;
  int missing = MAX_USER_AMOUNT - int(players.size());
  if (missing > 0) std::ranges::copy(GenerateBotData(missing), std::back_inserter(players));  // a damaged record
  bool hasChanged = !IsTakenOff() && bots.Grow(players, ContestTime(), std::exchange(bots.hasCaughtUp, true));
  if (!hasChanged && missing <= 0) return;
  SortPlayerList(saveData.currentList);
  SetDataChanged();
  OnBoardChanged();
}

// ---- From Monday to Monday

static int64_t NextMonday() {
  DateTime day = TimeOnline::DateTimeZoneToday().AddDays(1);
  while (day.Weekday() != 1) day = day.AddDays(1);
  return day.Seconds();
}

// One that was begun while a clock was ahead ends on a Monday, too.
int64_t WeeklyContestManager::EndTime() const {
  constexpr int64_t WEEK = 7 * TimeOnline::allSecondsInADay;
  int64_t tooEarly = saveData.endTime - Lasting::End(saveData.endTime, WEEK, TimeOnline::WallClock());
  int64_t monday = saveData.endTime - (tooEarly + WEEK - 1) / WEEK * WEEK;
  return TimeOnline::Stopwatch(TimeOnline::UtcAt(monday));
}

// All in it goes by its own time.
int64_t WeeklyContestManager::ContestTime() const {
  int64_t over = std::max<int64_t>(0, TimeOnline::Stopwatch() - EndTime());
  return Lasting::TimeSince(saveData.startTime, std::min(saveData.Now() - over, saveData.EndTime()));
}

// Only the server's time ends a contest.
void WeeklyContestManager::CheckAndRefreshStatus() {
  if (State() != None && !IsUnlocked()) {
    ClearContest();
    return OnBoardChanged();
  }
  if (State() == Ended || !TimeOnline::IsServerTimeReady()) return;
  if (State() == None) {
    if (IsAvailable() && IsEventReady(true)) StartNewEvent();
    return;
  }
  UpdateBotScore();
  if (EndTime() <= TimeOnline::Stopwatch()) EndCurrentEvent();
}

Routine WeeklyContestManager::CRWatch() {
  while (true) {
    CheckAndRefreshStatus();
    co_await RealSeconds(1);
  }
}

void WeeklyContestManager::StartNewEvent() {
  constexpr int BEHIND_ALL = 1000;  // seconds
  saveData.state = Started;
  saveData.startTime = saveData.Now();
  saveData.endTime = NextMonday();
  saveData.paidPlaces = LastPaidPlace(rewardConfigs, &WeeklyContestRewardConfig::rank);
  saveData.currentList = GenerateBotData(MAX_USER_AMOUNT - 1);
  BotPlayerData& own = saveData.currentList.emplace_back();
  own.SetPlayerLooks();
  own.LastTimeUpdate = saveData.Now() + BEHIND_ALL;
  SortPlayerList(saveData.currentList);
  SetDataChanged();
  SetIsShowNotify(true);
  EventTracking::TrackEventWeeklyContestStart();
  OnBoardChanged();
}

void WeeklyContestManager::EndCurrentEvent() {
  saveData.state = Ended;
  saveData.endTime = -1;
  saveData.lastList = std::exchange(saveData.currentList, {});
  saveData.lastPrizes = rewardConfigs;
  const BotPlayerData* own = Player();
  int paid = std::max(saveData.paidPlaces, LastPaidPlace(rewardConfigs, &WeeklyContestRewardConfig::rank));
  saveData.isPrizePromised = own && own->Rank <= paid;  // the table may be cut short for an evening
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();  // the result stays as he sees it now
  SetIsShowNotify(true);
  OnBoardChanged();
}

void WeeklyContestManager::ClearContest() {
  saveData.state = None;
  saveData.endTime = -1;
  saveData.currentList.clear();
  saveData.lastList.clear();
  saveData.lastPrizes.clear();
  SetDataChanged();
  SetIsShowNotify(false);
}

void WeeklyContestManager::ChestSetChestEndTime(int seconds) {
  saveData.endTime = TimeOnline::WallClock() + seconds;
  SetDataChanged();
  Log::Info("Add cheat endTime: " + std::to_string(EndTime()));
}

// ---- Points

void WeeklyContestManager::OnLevelWon(bool) {
  CheckAndRefreshStatus();  // what is over takes no more points
  auto own = std::ranges::find(saveData.currentList, 0, &BotPlayerData::LevelBot);
  if (own == saveData.currentList.end()) return;
  int points = GlobalLooks::GetEventMultiValue(own->MultiBonusScore, false);
  LevelEventCollect::SetCollect(TYPE, points);
  own->Score += points;
  own->PlusMultiBonusScore();
  own->LastTimeUpdate = ContestTime();
  SortPlayerList(saveData.currentList);
  SetDataChanged();
  OnBoardChanged();
}

LevelStake WeeklyContestManager::GetLevelStake(bool) const {
  return LevelStake::Of("Emblems/WeeklyContest", LevelEventCollect::GetCollectAmount(TYPE), 130);
}

std::vector<float> WeeklyContestManager::GetEventProgress() const {
  const BotPlayerData* own = Player();
  if (!own) return {};
  return {own->Rank < 1 ? 0 : 1 - std::min(1.0f, float(own->Rank - 1) / (MAX_USER_AMOUNT - 1))};
}

// ---- Prizes

// What the table lacked as the contest ended may stand in it now.
const WeeklyContestRewardConfig* WeeklyContestManager::PrizeOf(int rank) const {
  for (const auto* rows : {&saveData.lastPrizes, &rewardConfigs})
    for (const WeeklyContestRewardConfig& row : *rows)
      if (row.rank.x <= rank && rank <= row.rank.y && !row.Rewards().empty()) return &row;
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

bool WeeklyContestManager::GivePrize(bool isShown) {
  if (!IsEnded() || (saveData.lastPrizes.empty() && rewardConfigs.empty())) return false;  // without its table it stays owed
  const BotPlayerData* own = Player();
  int rank = own ? own->Rank : 0;
  if (own) EventTracking::TrackEventWeeklyContestEnd(own->Score, rank);
  std::vector<PrimitiveRewardInfo> prize = GetRewardList(rank);
  eChestType chest = GetChestType(rank);
  saveData.owedPlaces = prize.empty() && saveData.isPrizePromised ? std::vector{rank} : std::vector<int>();
  ClearContest();
  GivenRewards given = EndClaim(prize, eTLocationType::progression, eTEarnLocation::weekly_contest);
  if (isShown) BaseChestRewardPopup::ShowGiven(given, {.chestType = chest});
  return true;
}

void WeeklyContestManager::Claim(bool isShown) {
  if (!GivePrize(isShown)) return;
  CheckAndRefreshStatus();
  if (State() == None) OnBoardChanged();  // none could begin
}

// ---- For the screens

bool WeeklyContestManager::CanShowTutorial() const {
  return IsAvailable() && IsEventReady(true) && State() == Started && !saveData.isShowTutorial;
}

void WeeklyContestManager::SetIsShowTutorial() {
  saveData.isShowTutorial = true;
  SetDataChanged();
}

bool WeeklyContestManager::IsLeadDue() const { return IsEnded() && saveData.leadDay != TimeOnline::Today(); }
void WeeklyContestManager::SetHasLed() {
  saveData.leadDay = TimeOnline::Today();
  SetDataChanged();
}

void WeeklyContestManager::SetIsShowNotify(bool show) {
  if (std::exchange(saveData.isShowNotify, show) != show) SetDataChanged();
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::WEEKLY_CONTEST);
}

// ---- The life of the event

bool WeeklyContestManager::LoadTables(const std::string& eventId) {
  eventConfigs = GetConfigOf<WeeklyContestEventConfig>(eventId, KEY_CONFIG_EVENT_URL);
  rewardConfigs = GetConfigOf<WeeklyContestRewardConfig>(eventId, KEY_CONFIG_REWARD_URL);
  return !eventConfigs.empty() && !rewardConfigs.empty();
}

// Its Monday may have passed while the game was closed, or its days were changed: it ends as it stands.
void WeeklyContestManager::PayOwed(const std::string& window) {
  if (State() != None) LoadTables(window);
  if (State() == Started) {
    UpdateBotScore();
    EndCurrentEvent();
  }
  GivePrize(false);
  ClearContest();
}

void WeeklyContestManager::OnRunning() {
  CheckAndRefreshStatus();
  GiveLate(saveData.owedPlaces, eTLocationType::progression, eTEarnLocation::weekly_contest,
           [this](int place) { return GetRewardList(place); });
}

bool WeeklyContestManager::HandleConfig() {
  if (State() == Started && !rewardConfigs.empty()) CheckAndRefreshStatus();  // one that is over pays by the tables that it had
  return LoadTables(EventInfo->id);
}

// The server has taken it off its list: a contest that has begun goes on, and its prize can be claimed.
void WeeklyContestManager::OnNotFound() {
  bool goesOn = State() != None && LoadTables(Record().eventId);
  SetEventStatus(goesOn ? eEventStatus::Running : eEventStatus::Closed);
}

void WeeklyContestManager::OnAllDataLoaded() {
  if (!IconNotifyManager::I) return;
  // The next contest waits until the prize of the last one is claimed: it calls until then.
  IconNotifyManager::I->RegisterSourceIconNotify(
      IconNotifyType::WEEKLY_CONTEST, [] { return I->saveData.isShowNotify || I->IsEnded(); }, [] { return I->IsEnded(); });
  IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::WEEKLY_CONTEST);
}
