// DuckRaceManager.cpp: moves the ducks, and gives the prizes of the duck race.
#include "events/duckrace/DuckRaceManager.h"

#include "engine/core/Random.h"
#include "events/duckrace/DuckRaceInfoPopup.h"
#include "events/duckrace/DuckRacePopup.h"
#include "framework/menus/BaseMenu.h"
#include "levelscreens/result/ShowPopupController.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeGift.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

// Runs a race from its start to its prize and keeps it in `saveData`. StartRace sets up the lanes,
// then won levels move the player's duck and UpdateBotScore moves the others. Both paths end in
// NoteArrivals, which hands out places through AddPlayerWin and so decides the race. A decided
// race stays in the state End until TakePrize or EndLostRace closes it, and no new one can start
// before that.
ENUM_NAMES(DuckRaceEventState)
FIELDS_OF(EventRewardConfig)
FIELDS_OF(DuckRaceManager::SaveData, curEventState, players, playerWins, numMatch, totalWinCount, prizes, owedPlaces)
FIELDS_OF(DuckRaceManager, saveData)
METHODS_OF(DuckRaceManager, Score, Test_AddPlayerRank, Test_RandomRank)
const eDynamicEventType DuckRaceManager::TYPE = eDynamicEventType::TopRacer;

// Usually the player claims the prize at the finish, in DuckRacePopup. If the game was ended there, the home gives it.
static HomeGift TakeGift() {
  // Building this gift already claims the prize, because TakePrize changes the saved state.
  return {DuckRaceManager::I->TakePrize(),
          {.textTitle = "DuckRace_Name", .textInfo = "DuckRace_EndWinInfo", .chestType = DuckRacePopup::PRIZE_CHEST}};
}
static int GiftPriority() {
  const DuckRaceManager& race = *DuckRaceManager::I;
  return race.HasPrize() && !race.GetPrize(0).empty() ? HomeStep::URGENT + 1 : 0;
}

void DuckRaceManager::Awake() {
  ShowPopupController::SetShow(eLevelEnd::DuckRace, &DuckRacePopup::ShowFinish);
  Home::SetStep(eHomeStep::EventDuckRace,
                {.run = &DuckRaceInfoPopup::CRShowAtHome, .priority = &DuckRaceInfoPopup::PriorityAtHome, .needsNetwork = true});
  Home::SetStep(eHomeStep::TopRaceReward, {.gift = &TakeGift, .priority = &GiftPriority, .kind = eHomeKind::Gift});
}

// ---- Questions

int DuckRaceManager::Score() const {
  auto own = std::ranges::find(saveData.players, PLAYER, &BotPlayerData::Id);
  return own == saveData.players.end() ? 0 : own->Score;
}

int DuckRaceManager::GetPlayerViewRank(int playerId) const {
  // The position in `playerWins` is the place itself, so that list must stay in the order of
  // arrival.
  auto found = std::ranges::find(saveData.playerWins, playerId);
  return found == saveData.playerWins.end() ? -1 : int(found - saveData.playerWins.begin());
}

int DuckRaceManager::GetMedalRankIndex(int playerId) const {
  const int placeOfArrival = GetPlayerViewRank(playerId);
  if (placeOfArrival >= 0) return placeOfArrival;
  // Ducks still swimming rank behind all that have arrived. If one has arrived and two others have
  // 11 and 9 steps, these get the indexes 1 and 2. Equal scores keep the order of the lanes.
  std::vector<BotPlayerData> swimming = saveData.players;
  std::erase_if(swimming, [this](const BotPlayerData& player) { return GetPlayerViewRank(player.Id) >= 0; });
  std::ranges::stable_sort(swimming, std::greater(), &BotPlayerData::Score);
  const int placeAmongSwimming = int(std::ranges::find(swimming, playerId, &BotPlayerData::Id) - swimming.begin());
  return int(saveData.playerWins.size()) + placeAmongSwimming;
}

DuckRaceManager::eOutcome DuckRaceManager::Outcome() const {
  // Lost is asked before HasRunOut because both can hold once the event is over.
  if (HasPrize()) return eOutcome::Won;
  if (HasLost()) return eOutcome::Lost;
  return HasRunOut() ? eOutcome::RunOut : eOutcome::Open;
}

bool DuckRaceManager::BearsMedal(int playerId) const {
  const bool isOver = State() == DuckRaceEventState::End || EventBots::IsOver(saveData);
  return !isOver || GetPlayerViewRank(playerId) >= 0;
}

std::vector<PrimitiveRewardInfo> DuckRaceManager::GetPrize(int place) const {
  // During a race the saved prizes count, so a new config can't change them. Once the state is
  // Claimed or None, the same call answers from the current config.
  const std::vector<EventRewardConfig>& prizes = IsRunning() ? saveData.prizes : rewardConfigs;
  // A place of -1, for a duck that hasn't arrived, gives an empty list.
  const bool isKnown = place >= 0 && size_t(place) < prizes.size();
  return isKnown ? prizes[size_t(place)].Rewards() : std::vector<PrimitiveRewardInfo>();
}

void DuckRaceManager::ShowRaceTimeOn(TimeBoardItem& board) const {
  if (State() == DuckRaceEventState::End) board.SetFinished();
  else ShowTimeOn(board);
}

// ---- A race

void DuckRaceManager::SetState(DuckRaceEventState state) {
  saveData.curEventState = state;
  SetDataChanged();
}

void DuckRaceManager::StartRace() {
  // IsRunning includes End, so an unclaimed prize or an unseen loss also blocks a new race.
  if (IsRunning() || !HasTimeForRace()) return;
  const auto* row = EventBots::RowFor(botConfigs, GameData::I->MaxLevelPlayed());
  saveData.numMatch++;
  GameData::I->CountJoinedEvent();
  saveData.playerWins.clear();
  saveData.prizes = rewardConfigs;
  // Without a matching row the computed ducks are made from an empty list of levels.
  const std::vector<float> levelsOfBots = row ? row->levelBot : std::vector<float>();
  saveData.players = bots.Make(EventBotRuleConfig::BOT_AMOUNT_DUCK_RACE, levelsOfBots, saveData.Now());
  BotPlayerData own;
  own.SetPlayerLooks();
  const int lane = Random::Game().Range(0, int(saveData.players.size()));
  // The player's duck can stand in the middle of the list, so it has to be found by `Id` and not
  // by index.
  saveData.players.insert(saveData.players.begin() + lane, own);
  SetState(DuckRaceEventState::Started);
}

void DuckRaceManager::AddPlayerWin(int playerId) {
  // Makes repeated calls harmless: a duck that has its place is skipped, and so is everybody after
  // the third.
  if (GetPlayerViewRank(playerId) >= 0 || saveData.playerWins.size() >= PLACES) return;
  saveData.playerWins.push_back(playerId);
  if (playerId == PLAYER) saveData.totalWinCount++;
  const bool isDecided = playerId == PLAYER || saveData.playerWins.size() == PLACES;
  if (isDecided) SetState(DuckRaceEventState::End);
}

void DuckRaceManager::UpdateBotScore() {
  // The state End alone doesn't stop the ducks: if the player came first, the others swim on until
  // three places are taken.
  if (!IsRunning() || saveData.playerWins.size() >= PLACES) return;
  const bool hasAnybodyMoved = bots.PlayOn(saveData.players, *this);
  if (hasAnybodyMoved) NoteArrivals();
}

// If the game was closed for long, several ducks may have arrived. Their scores go on beyond the finish: the highest one was
// there first.
void DuckRaceManager::NoteArrivals() {
  std::vector<BotPlayerData> arrived = saveData.players;
  std::erase_if(arrived, [](const BotPlayerData& player) { return player.Score < FINISH; });
  std::ranges::stable_sort(arrived, std::greater(), &BotPlayerData::Score);
  // Places must be given before the scores are cut. Scores of 17 and 16 both become 15 below, and
  // then the order of arrival would be lost.
  for (const BotPlayerData& player : arrived) AddPlayerWin(player.Id);
  for (BotPlayerData& player : saveData.players) player.Score = std::min(player.Score, FINISH);
  SetDataChanged();
}

void DuckRaceManager::AddPlayerRank() {
  auto own = std::ranges::find(saveData.players, PLAYER, &BotPlayerData::Id);
  if (own == saveData.players.end() || own->Score >= FINISH || saveData.playerWins.size() >= PLACES) return;
  // Set only if the duck really moves. TakeFinish and HasGathered depend on it.
  hasAddPlayerScore = true;
  own->Score++;
  NoteArrivals();
}

// An open race is opened again, and moves from what it has shown to the present standings.
static void ShowAgain() {
  if (BaseMenu::IsShow(DuckRacePopup::identifier))
    BaseMenu::Hide(DuckRacePopup::identifier, {.onComplete = [] { BaseMenu::Show(DuckRacePopup::identifier); }});
}

void DuckRaceManager::Test_AddPlayerRank(int steps) {
  for (int i = 0; i < steps; i++) AddPlayerRank();
  ShowAgain();
}

void DuckRaceManager::Test_RandomRank() {
  if (State() != DuckRaceEventState::Started) return;
  for (BotPlayerData& player : saveData.players) player.Score += Random::Game().Range(0, 3);
  NoteArrivals();
  ShowAgain();
}

LevelStake DuckRaceManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 140;
  return LevelStake::Of("Emblems/TopRacer", 1, PRIORITY);
}

void DuckRaceManager::OnLevelWon(bool) {
  // The first win after a claim frees the state for the next invitation, which CanShowInfoPopup
  // allows only in None.
  if (State() == DuckRaceEventState::Claimed) SetState(DuckRaceEventState::None);
  if (!IsRunning()) return;
  // The player's step is counted before the others catch up with the present time, so a winning
  // step isn't beaten by arrivals that weren't noted yet.
  AddPlayerRank();
  UpdateBotScore();
}

void DuckRaceManager::SetSeen() {
  for (BotPlayerData& player : saveData.players) player.OldScore = player.Score;
  SetDataChanged();
}

static void TrackEnd(const DuckRaceManager& race) {
  EventTracking::TrackEventTopRacerEnd(race.saveData.numMatch, race.GetMedalRankIndex(race.PLAYER) + 1, race.Score(),
                                       race.saveData.totalWinCount);
}

bool DuckRaceManager::TakeFinish() {
  // The mark is cleared only when the race is decided. Otherwise it stays until the next level
  // starts.
  const bool isDecided = hasAddPlayerScore && State() == DuckRaceEventState::End && IsAvailable();
  if (isDecided) hasAddPlayerScore = false;
  return isDecided;
}

void DuckRaceManager::EndLostRace() {
  if (!HasLost() && !HasRunOut()) return;
  TrackEnd(*this);
  SetState(DuckRaceEventState::None);
  OnAvailableChanged(TYPE, IsAvailable());  // If the event is over, its button leaves the home now.
}

GivenRewards DuckRaceManager::TakePrize() {
  if (!HasPrize()) return {};
  const int place = GetPlayerViewRank(PLAYER);
  // The prize has to be read before the state changes, as GetPrize would then leave the saved
  // prizes of this race. Claimed is set before anything is given, so a second call returns
  // nothing.
  const std::vector<PrimitiveRewardInfo> prize = GetPrize(place);
  SetState(DuckRaceEventState::Claimed);
  TrackEnd(*this);
  return GiveMarked(prize, eTLocationType::Event, eTEarnLocation::event_duckrace);
}

// ---- The life of the event

void DuckRaceManager::PayOwed(const std::string& window) {
  // The prizes of that window come first, because a running race saved without any takes them from
  // there before TakePrize pays out.
  ReadPrizes(window);
  TakePrize();
  OnRunning();
  // A finish from the earlier window must not be shown after a later level.
  hasAddPlayerScore = false;
}

void DuckRaceManager::OnRunning() {
  GiveLate(saveData.owedPlaces, eTLocationType::Event, eTEarnLocation::event_duckrace,
           [this](int place) { return GetPrize(place); });
}

void DuckRaceManager::ReadPrizes(const std::string& window) {
  rewardConfigs = GetConfigOf<EventRewardConfig>(window, KEY_CONFIG_REWARD_URL);
  const bool isRaceOfOlderGame = IsRunning() && saveData.prizes.empty();
  if (isRaceOfOlderGame) saveData.prizes = rewardConfigs;
}

bool DuckRaceManager::HandleConfig() {
  ReadPrizes(EventInfo->id);
  botConfigs = GetConfig<ConfigLevelBot>(KEY_CONFIG_BOT);
  // Catches up on the time that passed before the config arrived, which may already decide the
  // race.
  UpdateBotScore();
  return !rewardConfigs.empty() && !botConfigs.empty();
}
