#include "events/showdown/EventInstantShowdownManager.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "events/showdown/EventInstantShowdownInfoPopup.h"
#include "events/showdown/EventInstantShowdownOverPopup.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/interface/LevelEventCollect.h"
#include "gameplay/interface/ModePVPSearchMenu.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "liveops/LevelStake.h"
#include "menus/main/AreaMenuMain.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"
#include "startup/config/ChestConfig.h"
#include "startup/config/GameConfig.h"
#include "startup/records/GameData.h"

NAMES_OF(EventInstantShowdownManager::eBattleStatus, None, InBattle, EndBattle)
FIELDS_OF(EventInstantShowdownManager::SaveData, listConfig, userBot, listPlayers, score, winStreak, freeChance, battleStatus, isReadyBattle,
          isClaimed, shouldShowPopupOnEnd, durationBattle, configDurationBattle, durationResult, configDurationResult, targetBoosterType,
          canShowPopup, numMatch, totalWinCount)
FIELDS_OF(EventInstantShowdownManager, saveData, cacheScore)
METHODS_OF(EventInstantShowdownManager, StartBattle, EndBattle)

EventInstantShowdownManager::EventInstantShowdownManager() {
  rewardTable = "ConfigURL";
  KeyDict = {{KEY_TARGET_BOOSTER_TYPE, ""}, {KEY_DURATION_BATTLE, ""}, {KEY_DURATION_RESULT, ""}, {KEY_BATTLE_FEE, ""}};
  KeyUrlDict = {{rewardTable, ""}, {botTable, ""}};
  bots.kind = eBotEventType::InstantShowdown;
  botCount = BOTS;
}

void EventInstantShowdownManager::Awake() {
  AreaMenuMain::SetStep(eHomeStep::EventInstantShowdown,
                        {.run = &EventInstantShowdownInfoPopup::CRShowAtHome, .priority = &EventInstantShowdownInfoPopup::PriorityAtHome,
                         .needsNetwork = true});
  ShowPopupController::OnPvpEnd.Add(this, &EventInstantShowdownManager::ShowResult);
}

void EventInstantShowdownManager::ShowResult(bool won) { EventInstantShowdownOverPopup::Show(won); }

eChestType EventInstantShowdownManager::ChestOfTier(int tier) const { return ChestConfig::GetInstantShowdownRankChest(tier); }

// ---- Duels

bool EventInstantShowdownManager::CanPay() const { return FreeChance() > 0 || GameData::I->IsEnoughCoin(BattleFee); }

void EventInstantShowdownManager::Challenge() {
  std::vector<BotPlayerData> others = ListPlayers();
  std::erase_if(others, &BotPlayerData::IsPlayer);
  if (others.empty()) return;
  if (RollixController::I->isLevelLoaded()) GameManager::I->StopGame(false);  // one whose result has led here
  const BotPlayerData& opponent = Random::Game().Pick(others);
  ModePVPSearchMenu::Show({.onFound = Do(this, [this, opponent] {
                             CurrentOpponent = opponent;
                             StartDuel();
                           }),
                           .onCancel = [] { BaseMenu::Show(EventInstantShowdownInfoPopup::identifier); },
                           .opponent = opponent, .playerScore = Score()});
}

void EventInstantShowdownManager::StartDuel() {
  constexpr int FIRST = 1, END = 31;  // of the matches, from 0
  if (saveData.freeChance > 0) saveData.freeChance--;
  else GameData::I->CoinSpend(BattleFee, eTLocationType::Event, eTSpendReason::join_event_instant);
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();
  GameManager::I->StartPVPGame(Random::Game().Range(FIRST, END));
}

void EventInstantShowdownManager::EndDuel() {
  CurrentOpponent.reset();
  saveData.canShowPopup = IsLeaderBoardChanged = true;
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();
}

void EventInstantShowdownManager::OnWin() {
  if (!CurrentOpponent) return;
  GameData::I->CoinEarn(2 * BattleFee, eTLocationType::Event, eTEarnLocation::event_instant);
  lastResult = {BattleFee, AddWin()};
  EndDuel();
}

void EventInstantShowdownManager::OnLose() {
  if (!CurrentOpponent) return;
  cacheScore = 0;
  saveData.winStreak = 0;
  lastResult = {BattleFee, 0};
  EndDuel();
}

// Leaving a duel loses it, but who has won it already only skips its result.
void EventInstantShowdownManager::OnExit() {
  const RollixController& session = *RollixController::I;
  if (!session.IsPvp()) return;
  bool hasWon = session.IsEnd() && session.winner && session.winner == session.BaseGun;
  hasWon ? OnWin() : OnLose();
}

eLevelLoss EventInstantShowdownManager::LostByLeaving() const {
  bool battles = IsAvailable() && canPlayBattle() && cacheScore >= 1;
  return (CurrentOpponent && RollixController::I->IsPvp()) || battles ? eLevelLoss::Duel : eLevelLoss::None;
}

// Of a duel the coins of both sides, of the timed battle the boosters that would count.
LevelStake EventInstantShowdownManager::GetLevelStake(bool) const {
  constexpr int DEAREST = 300;
  if (RollixController::I->IsPvp()) return LevelStake::Of("Icons/Coin", 2 * BattleFee, DEAREST);
  const BoosterConfigItem* booster = GameConfig::I->BoosterConfig->GetBoosterConfigItem(saveData.targetBoosterType);
  return booster ? LevelStake::Of(booster->UiIcon, cacheScore, DEAREST) : LevelStake();
}

// ---- The timed battle

void EventInstantShowdownManager::StartBattle() {
  saveData.battleStatus = eBattleStatus::InBattle;
  saveData.isReadyBattle = true;
  saveData.durationBattle = saveData.Now() + saveData.configDurationBattle;
  saveData.numMatch++;
  SetDataChanged();
  crBattle.Stop();
  crBattle = StartRoutine(CRBattle());
  GameTracking::TrackEventShowdownStart();
  OnBattleChanged();
}

Routine EventInstantShowdownManager::CRBattle() {
  co_await Until([this] { return saveData.Now() >= saveData.durationBattle; });
  EndBattle();
}

void EventInstantShowdownManager::EndBattle() {
  crBattle.Stop();
  saveData.battleStatus = eBattleStatus::EndBattle;
  saveData.durationResult = saveData.Now() + saveData.configDurationResult;
  cacheScore = 0;
  SetDataChanged();
  OnBattleChanged();
}

std::vector<PrimitiveRewardInfo> EventInstantShowdownManager::BattleRewards() const {
  std::vector<RankPrize> prizes = RankPrize::FromTiers(saveData.listConfig);
  return prizes.empty() ? std::vector<PrimitiveRewardInfo>() : PrimitiveRewardInfo::CheckListConvertToCoin(prizes.back().rewards);
}

GivenRewards EventInstantShowdownManager::ClaimBattle(bool hasWon) {
  if (battleStatus() != eBattleStatus::EndBattle) return {};
  std::vector<PrimitiveRewardInfo> prize = hasWon ? BattleRewards() : std::vector<PrimitiveRewardInfo>();
  saveData.battleStatus = eBattleStatus::None;
  saveData.isReadyBattle = false;
  saveData.totalWinCount++;
  saveData.userBot = bots.Make(1, {}, saveData.Now()).front();
  GivenRewards given = EndClaim(prize, eTLocationType::Event, eTEarnLocation::event_instant);
  OnBattleChanged();
  return given;
}

void EventInstantShowdownManager::OnActiveBooster(BoosterType type, bool isBot) {
  if (!isBot && type == saveData.targetBoosterType && canPlayBattle() && LevelEventCollect::CanCollect() && IsAvailableToCollect()) cacheScore++;
}

void EventInstantShowdownManager::OnLevelWon(bool) {
  if (int used = std::exchange(cacheScore, 0)) {
    saveData.score += used;
    SetDataChanged();
  }
}

// ---- The life of the event

void EventInstantShowdownManager::RegisterCallback() {
  BoardEvent::RegisterCallback();
  RollixController::OnWinPVP.AddOnce(this, &EventInstantShowdownManager::OnWin);
  RollixController::OnLosePVP.AddOnce(this, &EventInstantShowdownManager::OnLose);
  RollixController::OnExit.AddOnce(this, &EventInstantShowdownManager::OnExit);
  RollixController::OnActiveBooster.AddOnce(this, &EventInstantShowdownManager::OnActiveBooster);
}
void EventInstantShowdownManager::UnRegisterCallback() {
  BoardEvent::UnRegisterCallback();
  RollixController::OnWinPVP.Remove(this, &EventInstantShowdownManager::OnWin);
  RollixController::OnLosePVP.Remove(this, &EventInstantShowdownManager::OnLose);
  RollixController::OnExit.Remove(this, &EventInstantShowdownManager::OnExit);
  RollixController::OnActiveBooster.Remove(this, &EventInstantShowdownManager::OnActiveBooster);
}

// What does not belong to one window goes on.
void EventInstantShowdownManager::HandleResetSaveData() {
  ClaimForNext();
  SaveData next;
  next.freeChance = saveData.freeChance;
  next.configDurationBattle = saveData.configDurationBattle;
  next.configDurationResult = saveData.configDurationResult;
  next.targetBoosterType = saveData.targetBoosterType;
  next.numMatch = saveData.numMatch;
  next.totalWinCount = saveData.totalWinCount;
  saveData = next;
}

void EventInstantShowdownManager::HandleConfig() {
  auto seconds = [this](const char* key, int64_t& value) {
    if (value < 0) value = int64_t(Text::ToFloat(KeyDict[key]).value_or(-1));
  };
  if (saveData.targetBoosterType == BoosterType::None)
    saveData.targetBoosterType = Parse<BoosterType>(KeyDict[KEY_TARGET_BOOSTER_TYPE], true).value_or(BoosterType::None);
  seconds(KEY_DURATION_BATTLE, saveData.configDurationBattle);
  seconds(KEY_DURATION_RESULT, saveData.configDurationResult);
  BattleFee = int(Text::ToFloat(KeyDict[KEY_BATTLE_FEE]).value_or(float(BattleFee)));
  SetDataChanged();
  BoardEvent::HandleConfig();
}

// Who has joined fights on without new tables.
void EventInstantShowdownManager::OnFailDownload() {
  if (saveData.listConfig.empty() || ListPlayers().empty()) return BoardEvent::OnFailDownload();
  SetEventStatus(eEventStatus::Running);
  CheckAvailable();
}

void EventInstantShowdownManager::PrepareAvailable() {
  BoardEvent::PrepareAvailable();
  if (saveData.userBot.Name.empty()) saveData.userBot = bots.Make(1, {}, saveData.Now()).front();
  if (battleStatus() != eBattleStatus::InBattle) return;
  crBattle.Stop();
  crBattle = StartRoutine(CRBattle());
}
