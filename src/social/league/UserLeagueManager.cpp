#include "social/league/UserLeagueManager.h"

#include "config/BoosterType.h"
#include "config/GlobalLooks.h"
#include "config/eButtonMainType.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "gameplay/interface/WonLevel.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/OwedPrizes.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "online/api/OnlineManager.h"
#include "online/transport/TimeOnline.h"
#include "player/GameDataProfile.h"
#include "player/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "social/league/UserLeaguePopups.h"
#include "startup/GameManager.h"

ENUM_NAMES(eUserLeagueResultType)
FIELDS_OF(UserLeagueEventConfig, League, Time, NameGuestBot, LevelBot)
FIELDS_OF(UserLeagueRewardConfig, Rank, Chest)
FIELDS_OF(UserLeagueManager::SaveData, State, Result, IsJoinEvent, IsShowTutorialFirstTime, IsClaimed, IsResultShown, IsUntold,
          IsResultWaiting, StartTime, EndTime, CurrentEvent, CurrentLeague, CurrentList, LastEvent, LastLeague, LastList,
          LastPrizes, OwedPlaces, PaidPlaces, IsPrizePromised, MaxLeague)
FIELDS_OF(UserLeagueManager, saveData, userLeagueAssetConfig)
METHODS_OF(UserLeagueManager, CurrentRank, CurrentScore, LastRank, CheatUserLeagueEnd)
const eDynamicEventType UserLeagueManager::TYPE = eDynamicEventType::UserLeague;

using enum eUserLeagueState;
static constexpr int LAST_UP = 30, LAST_STAY = 50;  // ranks
static constexpr int64_t MINUTE = 60;

static int64_t Now() { return TimeOnline::Stopwatch(); }

void UserLeagueManager::Awake() { UserLeaguePopup::HandInSteps(); }

// ---- Questions

static auto Own(auto& players) { return std::ranges::find(players, 0, &BotPlayerData::LevelBot); }
static int RankIn(const std::vector<BotPlayerData>& players) {
  auto own = Own(players);
  return own == players.end() ? 0 : int(own - players.begin()) + 1;
}

int UserLeagueManager::CurrentRank() const { return RankIn(saveData.CurrentList); }
int UserLeagueManager::LastRank() const { return RankIn(saveData.LastList); }
int UserLeagueManager::CurrentScore() const {
  auto own = Own(saveData.CurrentList);
  return own == saveData.CurrentList.end() ? 0 : own->Score;
}

// All in it goes by its own time, whatever a clock shows for an evening.
int64_t UserLeagueManager::RaceTime() const { return std::min(Lasting::TimeSince(saveData.StartTime, Now()), saveData.EndTime); }
int64_t UserLeagueManager::RemainTimeSeconds() const { return saveData.EndTime - RaceTime(); }
int64_t UserLeagueManager::EndTime() const { return Now() + RemainTimeSeconds(); }

bool UserLeagueManager::IsTimeKnown() const { return IsEventReady(true) && TimeOnline::IsServerTimeReady(); }

eUserLeagueResultType UserLeagueManager::GetResult(int rank) {
  if (rank < 1 || rank > MAX_USER_AMOUNT) return eUserLeagueResultType::Stay;
  return rank <= LAST_UP     ? eUserLeagueResultType::Upgrade
         : rank <= LAST_STAY ? eUserLeagueResultType::Stay
                             : eUserLeagueResultType::Downgrade;
}
eLeagueType UserLeagueManager::CalculateNextLeague(eLeagueType league, eUserLeagueResultType result) {
  return eLeagueType(Clamp(int(league) + int(result), int(eLeagueType::Stone), int(eLeagueType::Diamond)));
}

std::vector<float> UserLeagueManager::GetEventProgress() const {
  int rank = HasResult() ? LastRank() : CurrentRank();
  return {rank < 1 ? 0 : 1 - float(rank - 1) / BOT_AMOUNT};
}

// ---- A race

const UserLeagueEventConfig* UserLeagueManager::RowOf(eLeagueType league) const {
  auto row = std::ranges::find(eventConfigs, league, &UserLeagueEventConfig::League);
  return row == eventConfigs.end() ? nullptr : &*row;
}

// Who has come to his points first stands before the others.
static void Sort(std::vector<BotPlayerData>& players) {
  std::ranges::stable_sort(players, std::less(),
                           [](const BotPlayerData& player) { return std::pair(-player.Score, player.LastTimeUpdate); });
}

// Behind all who have as many points, until he scores.
static BotPlayerData MakePlayer(int64_t now) {
  constexpr int BEHIND = 1000;
  BotPlayerData player;
  player.AvatarId = GameDataProfile::I->AvatarId();
  player.Name = GameDataProfile::I->UserName();
  player.LastTimeUpdate = now + BEHIND;
  player.Rank = UserLeagueManager::MAX_USER_AMOUNT;
  return player;
}

// Races of one league end at different times of the day.
static int64_t LengthOf(const UserLeagueEventConfig* row) {
  int64_t length = row ? int64_t(row->Time * 3600) : 0;
  int64_t shift = int64_t(Random::Game().Range(15.0f, 30.0f) * MINUTE);
  return std::max(length + (Random::Game().Range(0, 2) == 1 ? -shift : shift), 15 * MINUTE);
}

static eUserLeagueType GetRandomEvent(eUserLeagueType last) {
  std::vector<eUserLeagueType> kinds = {eUserLeagueType::BombRace, eUserLeagueType::LevelRace, eUserLeagueType::StarRace};
  std::erase(kinds, last);
  return Random::Game().Pick(kinds);
}

void UserLeagueManager::StartNewEvent() {
  saveData.IsJoinEvent = false;
  saveData.State = Started;
  saveData.Result = eUserLeagueResultType::Stay;
  saveData.CurrentLeague = OnlineManager::I->CurrentLeagueType();
  const UserLeagueEventConfig* row = RowOf(saveData.CurrentLeague);
  saveData.StartTime = Now();
  saveData.EndTime = Now() + LengthOf(row);
  saveData.CurrentEvent = GetRandomEvent(saveData.LastEvent);
  saveData.CurrentList = bots.Make(BOT_AMOUNT, row ? row->LevelBot : std::vector<float>(), Now());
  saveData.CurrentList.push_back(MakePlayer(saveData.StartTime));
  saveData.PaidPlaces = PlacesToPay();
  saveData.MaxLeague = std::max(saveData.MaxLeague, saveData.CurrentLeague);
  SetDataChanged();
  EventTracking::TrackEventUserLeagueStart(NameOf(saveData.CurrentEvent), NameOf(saveData.CurrentLeague),
                                           NameOf(saveData.MaxLeague));
  SetHasShownNotify(false);
  OnStartEventUserLeague();
  Home::UpdateButton(eButtonMainType::UserLeague);
}

void UserLeagueManager::EndCurrentEvent() {
  if (saveData.IsResultWaiting) {  // he hasn't been home since the race before
    GivenRewards given = TakePrize();
    if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
  }
  saveData.State = Ended;
  saveData.Result = GetResult(CurrentRank());
  saveData.IsPrizePromised = CurrentRank() <=
                             std::max(saveData.PaidPlaces, PlacesToPay());  // the table may be cut short for an evening
  saveData.IsJoinEvent = saveData.IsClaimed = saveData.IsResultShown = saveData.IsUntold = saveData.IsResultWaiting = false;
  saveData.StartTime = saveData.EndTime = 0;
  saveData.LastEvent = std::exchange(saveData.CurrentEvent, eUserLeagueType::None);
  saveData.LastLeague = saveData.CurrentLeague;
  saveData.LastList = std::exchange(saveData.CurrentList, {});
  saveData.LastPrizes = rewardConfigs;
  saveData.CurrentLeague = CalculateNextLeague(saveData.LastLeague, saveData.Result);
  SetDataChanged();
  OnlineManager::I->UpdateLeague(int(saveData.CurrentLeague));
  OnEndEventUserLeague();
  Home::UpdateButton(eButtonMainType::UserLeague);
}

void UserLeagueManager::ResetSaveData() {
  SaveData fresh;
  static_cast<BaseDynamicEventSaveData&>(fresh) = saveData;
  fresh.IsShowTutorialFirstTime = saveData.IsShowTutorialFirstTime;
  fresh.CurrentLeague = OnlineManager::I->CurrentLeagueType();
  fresh.OwedPlaces = saveData.OwedPlaces;
  saveData = std::move(fresh);
  SetDataChanged();
  Home::UpdateButton(eButtonMainType::UserLeague);
}

void UserLeagueManager::CheckStartNewEvent() {
  if (CanStartNewEvent()) StartNewEvent();
  else ResetSaveData();
}

void UserLeagueManager::LeaveResult() {
  if (State() == Ended) return CheckStartNewEvent();
  saveData.IsResultWaiting = false;
  SetDataChanged();
}

bool UserLeagueManager::UpdateBotScore() {
  if (!IsTimeKnown() || State() != Started) return false;
  std::vector<BotPlayerData>& players = saveData.CurrentList;
  if (Own(players) == players.end()) players.push_back(MakePlayer(RaceTime()));
  const UserLeagueEventConfig* row = RowOf(saveData.CurrentLeague);
  int missing = MAX_USER_AMOUNT - int(players.size());
  if (missing > 0)
    std::ranges::move(bots.Make(missing, row ? row->LevelBot : std::vector<float>(), RaceTime()), std::back_inserter(players));
  bool hasChanged = !IsTakenOff() && bots.Grow(players, RaceTime(), std::exchange(bots.hasCaughtUp, true));
  Sort(players);
  SetDataChanged();
  if (hasChanged) OnBoardChanged();
  return true;
}

void UserLeagueManager::SetSeen() {
  SetDataChanged();
  if (HasResult()) saveData.IsResultShown = true;
  else if (auto own = Own(saveData.CurrentList); own != saveData.CurrentList.end()) {
    own->Rank = CurrentRank();
    own->OldScore = own->Score;
  }
}

void UserLeagueManager::CheckAndRefreshStatus() {
  if (State() != None && !IsUnlocked()) return ResetSaveData();
  if (State() == None && CanStartNewEvent()) StartNewEvent();
  // Without a network, nobody knows how far the others have come: the result waits.
  if (State() != Started || !UpdateBotScore() || RemainTimeSeconds() >= 1) return;
  if (saveData.IsJoinEvent) EndCurrentEvent();
  else CheckStartNewEvent();
}

// Also brings back a race that could not begin, or end, without a network.
Routine UserLeagueManager::CRWatch() {
  for (int64_t next = 0;;) {
    bool isDue = State() == None || (State() == Started && (RemainTimeSeconds() < 1 || Now() >= next));
    if (isDue && IsTimeKnown()) {
      CheckAndRefreshStatus();
      next = Now() + MINUTE;
    }
    co_await Seconds(1);
  }
}

void UserLeagueManager::CheatUserLeagueEnd(int seconds) {
  saveData.EndTime = RaceTime() + seconds;
  SetDataChanged();
  Log::Info("Add cheat endTime: " + std::to_string(saveData.EndTime));
}

void UserLeagueManager::SetTutorialShown() {
  saveData.IsShowTutorialFirstTime = true;
  SetDataChanged();
}

// ---- What counts
// A won level brings a point, at the first try three or more, and in the bomb race each bomb in it one. A star race counts stars.

void UserLeagueManager::OnBoosterUsed(bool isBot, BoosterType type, Vec3) {
  bool counts = !isBot && type == BoosterType::ColorBomb && saveData.CurrentEvent == eUserLeagueType::BombRace;
  if (counts && LevelEventCollect::CanCollect() && IsAvailableToCollect()) LevelEventCollect::AddCollect(TYPE, 1);
}

// The next race begins before he has looked. A great result waits all the same.
void UserLeagueManager::LeaveUnseen() {
  if (!HasGreatResult()) return SettleUntold();
  saveData.IsResultWaiting = true;
  StartNewEvent();
}

void UserLeagueManager::OnPreWin() {
  CheckAndRefreshStatus();  // the race may have ended while the game slept, and this win counts in the next one
  if (State() == Ended && CanStartNewEvent()) LeaveUnseen();
  if (!IsAvailableToCollect() || saveData.CurrentEvent == eUserLeagueType::StarRace) return;
  int ofFirstTry = GlobalLooks::GetMultiValue(LevelStatus::Now().Difficulty(), 3, 4, 5, 6);
  LevelEventCollect::AddCollect(TYPE, GameManager::IsFirstTryCurLevel ? ofFirstTry : 1);
}

void UserLeagueManager::OnLevelWon(bool) {
  if (State() == None) return CheckAndRefreshStatus();
  if (!IsAvailableToCollect()) return;
  if (saveData.CurrentEvent == eUserLeagueType::StarRace) LevelEventCollect::SetCollect(TYPE, GameManager::I->GetStar());
  AddScore(LevelEventCollect::GetCollectAmount(TYPE));
}

LevelStake UserLeagueManager::GetLevelStake(bool) const {
  return LevelStake::Of(userLeagueAssetConfig->GetSpriteTarget(saveData.CurrentEvent), LevelEventCollect::GetCollectAmount(TYPE),
                        190);
}

void UserLeagueManager::OnMoreStars(int stars) {
  if (!saveData.IsJoinEvent || saveData.CurrentEvent != eUserLeagueType::StarRace || !IsAvailableToCollect()) return;
  LevelEventCollect::AddCollect(TYPE, stars);
  AddScore(stars);
}

void UserLeagueManager::AddScore(int points) {
  if (RemainTimeSeconds() < 1) return CheckAndRefreshStatus();
  auto own = Own(saveData.CurrentList);
  if (own == saveData.CurrentList.end()) return;
  saveData.IsJoinEvent = true;
  own->Score += std::max(0, points);
  own->LastTimeUpdate = RaceTime();
  CheckAndRefreshStatus();
}

// ---- Prizes

// What the table lacked as the race ended may stand in it now.
const UserLeagueRewardConfig* UserLeagueManager::PrizeOf(int rank) const {
  for (const auto* rows : {HasResult() ? &saveData.LastPrizes : &rewardConfigs, &rewardConfigs})
    for (const UserLeagueRewardConfig& row : *rows)
      if (row.Rank.x <= rank && rank <= row.Rank.y && !row.Rewards().empty()) return &row;
  return nullptr;
}

std::vector<PrimitiveRewardInfo> UserLeagueManager::GetRewardList(int rank) const {
  const UserLeagueRewardConfig* row = PrizeOf(rank);
  return row ? row->Rewards() : std::vector<PrimitiveRewardInfo>();
}

eChestType UserLeagueManager::GetChestReward(int rank) const {
  const UserLeagueRewardConfig* row = PrizeOf(rank);
  const auto* chest = row ? NamesOf(eChestType()).Find(row->Chest, true) : nullptr;
  return chest ? eChestType(chest->value) : eChestType::None;
}

bool UserLeagueManager::HasPrize() const { return HasResult() && !saveData.IsClaimed && !GetRewardList(LastRank()).empty(); }

bool UserLeagueManager::HasGreatResult() const {
  constexpr int FIRST = 10;
  if (!HasResult() || (saveData.IsResultShown && !saveData.IsClaimed)) return false;
  return saveData.IsResultWaiting || LastRank() <= FIRST || saveData.CurrentLeague > saveData.MaxLeague;
}

GivenRewards UserLeagueManager::TakePrize() {
  if (!HasResult() || saveData.IsClaimed) return {};
  int rank = LastRank();
  std::vector<PrimitiveRewardInfo> prize = GetRewardList(rank);
  saveData.IsClaimed = true;
  saveData.OwedPlaces = prize.empty() && saveData.IsPrizePromised ? std::vector{rank} : std::vector<int>();
  EventTracking::TrackEventUserLeagueEnd(NameOf(saveData.LastEvent), Own(saveData.LastList)->Score, rank,
                                         NameOf(saveData.LastLeague), NameOf(saveData.MaxLeague));
  return EndClaim(prize, eTLocationType::Event, eTEarnLocation::event_userleague);
}

void UserLeagueManager::Claim(bool isShown, Action<> onEnd) {
  GivenRewards given = TakePrize();
  if (given.IsEmpty()) return onEnd();
  if (isShown) BaseChestRewardPopup::ShowGiven(given, {.chestType = GetChestReward(LastRank()), .onEnd = onEnd});
}

GivenRewards UserLeagueManager::Settle() {
  GivenRewards given = TakePrize();
  LeaveResult();
  return given;
}

void UserLeagueManager::SettleUntold() {
  Settle();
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
  return !eventConfigs.empty() && !rewardConfigs.empty();
}

void UserLeagueManager::OnRunning() {
  CheckAndRefreshStatus();
  GiveLate(saveData.OwedPlaces, eTLocationType::Event, eTEarnLocation::event_userleague,
           [this](int place) { return GetRewardList(place); });
  if (!crWatch.Running()) crWatch = StartRoutine(CRWatch());
}

void UserLeagueManager::PayOwed(const std::string& window) {
  if (HasResult()) LoadTables(window);
  Claim(false);
}
void UserLeagueManager::TakeOver(const SaveData& last) {
  saveData.IsShowTutorialFirstTime |= last.IsShowTutorialFirstTime;
  if (saveData.eventId.empty()) ResetSaveData();
}

bool UserLeagueManager::HandleConfig() {
  if (State() == Started && !rewardConfigs.empty()) CheckAndRefreshStatus();  // one that is over pays by the tables that it had
  return LoadTables(EventInfo->id);
}

// A race that has begun runs to its end, and its prize can be claimed.
void UserLeagueManager::OnNotFound() {
  if (State() == None || !LoadTables(Record().eventId)) return SetEventStatus(eEventStatus::Closed);
  SetEventStatus(eEventStatus::Running);
  CheckAvailable();
  OnRunning();
}

void UserLeagueManager::CheckSyncData() {
  DynamicEvent::CheckSyncData();
  if (State() == Started && saveData.CurrentLeague != OnlineManager::I->CurrentLeagueType()) CheckStartNewEvent();
  else CheckAndRefreshStatus();
}
