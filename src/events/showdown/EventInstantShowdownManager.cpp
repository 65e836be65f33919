// EventInstantShowdownManager.cpp: the duels, and the event's settings.
#include "events/showdown/EventInstantShowdownManager.h"

#include <cassert>

#include "config/BoosterConfig.h"
#include "config/rewards/ChestConfig.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "events/showdown/EventInstantShowdownInfoPopup.h"
#include "events/showdown/EventInstantShowdownOverPopup.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/duel/ModePVPSearchMenu.h"
#include "levelscreens/result/ShowPopupController.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

FIELDS_OF(EventInstantShowdownManager::SaveData, listConfig, userBot, listPlayers, score, winStreak, freeChance, battleStatus,
          isReadyBattle, isClaimed, shouldShowPopupOnEnd, durationBattle, configDurationBattle, durationResult,
          configDurationResult, targetBoosterType, numMatch, totalWinCount, battleScore, rivalMoves, lastBattleDay, riskedStreak,
          owedBattles)
FIELDS_OF(EventInstantShowdownManager, saveData, cacheScore)
const eDynamicEventType EventInstantShowdownManager::TYPE = eDynamicEventType::InstantShowdown;

EventInstantShowdownManager::EventInstantShowdownManager() {
  rewardTable = "ConfigURL";
  KeyDict = {{KEY_TARGET_BOOSTER_TYPE, ""}, {KEY_DURATION_BATTLE, ""}, {KEY_DURATION_RESULT, ""}, {KEY_BATTLE_FEE, "50"}};
  KeyUrlDict = {{rewardTable, ""}, {botTable, ""}};
  bots.kind = eBotEventType::InstantShowdown;
  botCount = BOTS;
  prizeReason = eTEarnLocation::event_instant;
}

void EventInstantShowdownManager::Awake() {
  Home::SetStep(eHomeStep::EventInstantShowdown, {.run = &EventInstantShowdownInfoPopup::CRShowAtHome,
                                                  .priority = &EventInstantShowdownInfoPopup::PriorityAtHome,
                                                  .needsNetwork = true});
  ShowPopupController::OnPvpEnd.Add(this, &EventInstantShowdownManager::ShowResult);
  // Listens also while the event isn't available: a stake that was paid must be settled even if the event is taken off
  // meanwhile.
  LevelEvents::OnWinPVP.Add(this, &EventInstantShowdownManager::OnWin);
  LevelEvents::OnLosePVP.Add(this, &EventInstantShowdownManager::OnLose);
  LevelEvents::OnExit.Add(this, &EventInstantShowdownManager::OnExit);
  LevelEvents::OnActiveBooster.Add(this, &EventInstantShowdownManager::OnActiveBooster);
  LevelEvents::OnProcessBooster.Add(this, &EventInstantShowdownManager::CountBooster);
  GameData::EventOnUsingBooster.Add(this, &EventInstantShowdownManager::OnUsingBooster);
}

void EventInstantShowdownManager::ShowResult(bool won) { EventInstantShowdownOverPopup::Show(won); }

eChestType EventInstantShowdownManager::ChestOfTier(int tier) const { return ChestConfig::GetInstantShowdownRankChest(tier); }

// ---- Duels

bool EventInstantShowdownManager::CanPay() const { return FreeChance() > 0 || GameData::I->IsEnoughCoin(BattleFee); }

void EventInstantShowdownManager::Challenge() {
  std::vector<BotPlayerData> opponents = ListPlayers();
  std::erase_if(opponents, [](const BotPlayerData& entry) { return entry.IsPlayer(); });
  if (opponents.empty()) return;
  constexpr bool WITH_SOUND = false;
  if (RollixController::I->isLevelLoaded()) GameManager::I->StopGame(WITH_SOUND);  // The last duel, whose result has led here.
  const BotPlayerData& opponent = Random::Game().Pick(opponents);
  Action<> startDuel = Do(this, [this, opponent] {
    CurrentOpponent = opponent;
    StartDuel();
  });
  Action<> backToLobby = [] { BaseMenu::Show(EventInstantShowdownInfoPopup::identifier); };
  ModePVPSearchMenu::Show({.onFound = startDuel, .onCancel = backToLobby, .opponent = opponent, .playerScore = Score()});
}

void EventInstantShowdownManager::StartDuel() {
  assert(CurrentOpponent);  // Without one, nobody would settle the stake.
  constexpr int FIRST_MATCH = 1, MATCHES_END = 31;  // Indexes of the levels for matches.
  const bool isFree = saveData.freeChance > 0;
  stake = BattleFee;
  paidFee = isFree ? 0 : stake;
  if (isFree) saveData.freeChance--;
  else GameData::I->CoinSpend(paidFee, eTLocationType::Event, eTSpendReason::join_event_instant);

  // A player who ends the game during the duel has lost it. So the record says from now on that the row of wins is over;
  // OnWin brings it back.
  saveData.riskedStreak = saveData.winStreak;
  saveData.winStreak = 0;
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();
  GameManager::I->StartPVPGame(Random::Game().Range(FIRST_MATCH, MATCHES_END));
}

void EventInstantShowdownManager::EndDuel() {
  CurrentOpponent.reset();
  IsLeaderBoardChanged = true;
  SetHasShownNotify(false);  // The button on the home tells that the board has changed.
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();
}

void EventInstantShowdownManager::OnWin() {
  if (!CurrentOpponent) return;
  saveData.winStreak += saveData.riskedStreak;
  saveData.riskedStreak = 0;
  GameData::I->CoinEarn(2 * stake, eTLocationType::Event, eTEarnLocation::event_instant);
  lastResult = {.stake = stake, .paid = paidFee, .points = AddWin()};
  EndDuel();
}

void EventInstantShowdownManager::OnLose() {
  if (!CurrentOpponent) return;
  cacheScore = 0;
  lastResult = {.stake = stake, .paid = paidFee, .lostStreak = saveData.riskedStreak};
  saveData.riskedStreak = saveData.winStreak = 0;
  EndDuel();
}

// Leaving a duel loses it. If the duel is decided already, OnLose finds no opponent any more and does nothing.
void EventInstantShowdownManager::OnExit() {
  if (RollixController::I->IsPvp()) OnLose();
}

eLevelLoss EventInstantShowdownManager::LostByLeaving() const {
  const bool isInDuel = CurrentOpponent && RollixController::I->IsPvp();
  const bool hasBattleScore = IsAvailable() && canPlayBattle() && cacheScore >= 1;
  return isInDuel || hasBattleScore ? eLevelLoss::Duel : eLevelLoss::None;
}

// In a duel the player's stake is shown, in other levels the boosters that would count for the timed battle.
LevelStake EventInstantShowdownManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 300;
  if (RollixController::I->IsPvp()) {
    LevelStake duel = LevelStake::Of("Icons/Coin", paidFee, PRIORITY);
    duel.words = Terms::Get(saveData.riskedStreak > 0 ? "QuitLosesDuelAndStreak" : "QuitLosesDuel",
                            {{"Count", std::to_string(saveData.riskedStreak)}});
    return duel;
  }
  const BoosterConfigItem* booster = TargetBooster();
  return booster ? LevelStake::Of(booster->UiIcon, cacheScore, PRIORITY) : LevelStake();
}

// ---- The life of the event

int EventInstantShowdownManager::GetClaimableRewardCount() const {
  const bool hasBattlePrize = battleStatus() == eBattleStatus::EndBattle && isPlayerWin();
  return BoardEvent::GetClaimableRewardCount() + (hasBattlePrize ? 1 : 0);
}

void EventInstantShowdownManager::PayOwed(const std::string& window) {
  ReadPrizes(window);
  if (battleStatus() == eBattleStatus::InBattle) EndBattle();
  ClaimBattle();
  OnRunning();
  BoardEvent::PayOwed(window);
}

void EventInstantShowdownManager::TakeOver(const SaveData& last) {
  saveData.lastBattleDay = last.lastBattleDay;
  saveData.freeChance = last.freeChance;
  saveData.numMatch = last.numMatch;
  saveData.totalWinCount = last.totalWinCount;
  saveData.owedBattles = last.owedBattles;
}

void EventInstantShowdownManager::GoOnAfter(int64_t pause) {
  BoardEvent::GoOnAfter(pause);
  saveData.TimedBattle::GoOnAfter(pause);
}

// The booster that the setting names, for the timed battle; None if it names something else. Only boosters count, no powers.
static BoosterType ReadTargetBooster(const std::string& name) {
  BoosterType type = Parse<BoosterType>(name, true).value_or(BoosterType::None);
  if (IsBooster(type)) return type;
  std::vector<std::string> fitting;
  for (BoosterType booster : AllBoosters()) fitting.push_back(NameOf(booster));
  const char* key = EventInstantShowdownManager::KEY_TARGET_BOOSTER_TYPE;
  EventSlip{key, Text::Format("{0} can't be \"{1}\"; there are {2}", key, name, Text::Join(fitting, ", "))}.Tell();
  return BoosterType::None;
}

// A battle keeps the rules with which it has begun, until the player has seen its result.
void EventInstantShowdownManager::ReadRulesOfNextBattle() {
  if (battleStatus() != eBattleStatus::None) return;
  saveData.targetBoosterType = ReadTargetBooster(KeyDict[KEY_TARGET_BOOSTER_TYPE]);
  saveData.configDurationBattle = int64_t(Text::ToFloat(KeyDict[KEY_DURATION_BATTLE]).value_or(-1));
  saveData.configDurationResult = int64_t(Text::ToFloat(KeyDict[KEY_DURATION_RESULT]).value_or(-1));
}

bool EventInstantShowdownManager::HandleConfig() {
  FirstWithoutNumber(KeyDict, {KEY_DURATION_BATTLE, KEY_DURATION_RESULT, KEY_BATTLE_FEE}).Tell();
  ReadRulesOfNextBattle();
  const float fee = Text::ToFloat(KeyDict[KEY_BATTLE_FEE]).value_or(-1);
  if (fee >= 0) BattleFee = int(fee);
  return BoardEvent::HandleConfig();
}

void EventInstantShowdownManager::OnRunning() {
  GiveLate(saveData.owedBattles, eTLocationType::Event, eTEarnLocation::event_instant, [this](int) { return BattleRewards(); });
}

// A player who has joined can go on without the tables, since the record keeps the prizes and the board.
void EventInstantShowdownManager::OnFailDownload() {
  if (saveData.listConfig.empty() || ListPlayers().empty()) return BoardEvent::OnFailDownload();
  SetEventStatus(eEventStatus::Running);
  CheckAvailable();
}

void EventInstantShowdownManager::PrepareAvailable() {
  BoardEvent::PrepareAvailable();
  if (saveData.userBot.Name.empty()) saveData.userBot = bots.Make(1, {}, saveData.Now()).front();
  if (battleStatus() == eBattleStatus::InBattle) RunBattle();
}
