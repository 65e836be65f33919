#include "events/showdown/EventInstantShowdownManager.h"

#include "config/BoosterConfig.h"
#include "config/ChestConfig.h"
#include "config/GameConfig.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Layouts.h"
#include "engine/data/Terms.h"
#include "events/showdown/EventInstantShowdownInfoPopup.h"
#include "events/showdown/EventInstantShowdownOverPopup.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/interface/ModePVPSearchMenu.h"
#include "gameplay/interface/PooledEffects.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "liveops/EventSlip.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "online/transport/TimeOnline.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "player/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

ENUM_NAMES(EventInstantShowdownManager::eBattleStatus)
FIELDS_OF(EventInstantShowdownManager::SaveData, listConfig, userBot, listPlayers, score, winStreak, freeChance, battleStatus,
          isReadyBattle, isClaimed, shouldShowPopupOnEnd, durationBattle, configDurationBattle, durationResult,
          configDurationResult, targetBoosterType, numMatch, totalWinCount, battleScore, rivalMoves, lastBattleDay, riskedStreak)
FIELDS_OF(EventInstantShowdownManager, saveData, cacheScore)
const eDynamicEventType EventInstantShowdownManager::TYPE = eDynamicEventType::InstantShowdown;

EventInstantShowdownManager::EventInstantShowdownManager() {
  rewardTable = "ConfigURL";
  KeyDict = {{KEY_TARGET_BOOSTER_TYPE, ""}, {KEY_DURATION_BATTLE, ""}, {KEY_DURATION_RESULT, ""}, {KEY_BATTLE_FEE, ""}};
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
  // Always: who has staked his coins in a duel gets them back also when the event has been taken off meanwhile.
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
  std::vector<BotPlayerData> others = ListPlayers();
  std::erase_if(others, std::mem_fn(&BotPlayerData::IsPlayer));
  if (others.empty()) return;
  if (RollixController::I->isLevelLoaded()) GameManager::I->StopGame(false);  // one whose result has led here
  const BotPlayerData& opponent = Random::Game().Pick(others);
  Action<> play = Do(this, [this, opponent] {
    CurrentOpponent = opponent;
    StartDuel();
  });
  Action<> back = [] { BaseMenu::Show(EventInstantShowdownInfoPopup::identifier); };
  ModePVPSearchMenu::Show({.onFound = play, .onCancel = back, .opponent = opponent, .playerScore = Score()});
}

void EventInstantShowdownManager::StartDuel() {
  constexpr int FIRST = 1, END = 31;  // of the matches, from 0
  bool isFree = saveData.freeChance > 0;
  paidFee = isFree ? 0 : BattleFee;
  if (isFree) saveData.freeChance--;
  else GameData::I->CoinSpend(paidFee, eTLocationType::Event, eTSpendReason::join_event_instant);
  saveData.riskedStreak = std::exchange(saveData.winStreak, 0);  // who ends the game in a duel has lost it
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();
  GameManager::I->StartPVPGame(Random::Game().Range(FIRST, END));
}

void EventInstantShowdownManager::EndDuel() {
  CurrentOpponent.reset();
  IsLeaderBoardChanged = true;
  SetHasShownNotify(false);  // its board has changed since
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();
}

void EventInstantShowdownManager::OnWin() {
  if (!CurrentOpponent) return;
  saveData.winStreak += std::exchange(saveData.riskedStreak, 0);
  GameData::I->CoinEarn(2 * BattleFee, eTLocationType::Event, eTEarnLocation::event_instant);
  lastResult = {BattleFee, paidFee, AddWin()};
  EndDuel();
}

void EventInstantShowdownManager::OnLose() {
  if (!CurrentOpponent) return;
  cacheScore = 0;
  lastResult = {.stake = BattleFee, .paid = paidFee, .lostStreak = std::exchange(saveData.riskedStreak, 0)};
  saveData.winStreak = 0;
  EndDuel();
}

// Leaving a duel loses it; of one that is decided he only skips the result.
void EventInstantShowdownManager::OnExit() {
  if (RollixController::I->IsPvp()) OnLose();
}

eLevelLoss EventInstantShowdownManager::LostByLeaving() const {
  bool battles = IsAvailable() && canPlayBattle() && cacheScore >= 1;
  return (CurrentOpponent && RollixController::I->IsPvp()) || battles ? eLevelLoss::Duel : eLevelLoss::None;
}

// Of a duel the coins that he has paid, of the timed battle the boosters that would count.
LevelStake EventInstantShowdownManager::GetLevelStake(bool) const {
  constexpr int DEAREST = 300;
  if (RollixController::I->IsPvp()) {
    LevelStake duel = LevelStake::Of("Icons/Coin", paidFee, DEAREST);
    duel.words = Terms::Get(saveData.riskedStreak > 0 ? "QuitLosesDuelAndStreak" : "QuitLosesDuel",
                            {{"Count", std::to_string(saveData.riskedStreak)}});
    return duel;
  }
  const BoosterConfigItem* booster = TargetBooster();
  return booster ? LevelStake::Of(booster->UiIcon, cacheScore, DEAREST) : LevelStake();
}

// ---- The timed battle

const BoosterConfigItem* EventInstantShowdownManager::TargetBooster() const {
  return GameConfig::I->BoosterConfig->GetBoosterConfigItem(saveData.targetBoosterType);
}

// It also has to end before the event does.
bool EventInstantShowdownManager::CanStartBattle() const {
  if (saveData.lastBattleDay > 0) FreeAgain::TIMED_BATTLE.Remember(saveData.lastBattleDay);
  return IsAvailable() && battleStatus() == eBattleStatus::None && FreeAgain::TIMED_BATTLE.IsOpen() &&
         saveData.targetBoosterType != BoosterType::None && saveData.configDurationBattle > 0 &&
         GetRemainTime() > saveData.configDurationBattle;
}

void EventInstantShowdownManager::StartBattle() {
  if (!CanStartBattle()) return;
  constexpr int LEAST = 2, MOST = 4;  // boosters that the rival uses
  int64_t now = saveData.Now(), duration = saveData.configDurationBattle;
  saveData.battleStatus = eBattleStatus::InBattle;
  saveData.isReadyBattle = true;
  saveData.durationBattle = now + duration;
  FreeAgain::TIMED_BATTLE.Take();
  saveData.battleScore = saveData.userBot.Score = 0;
  saveData.rivalMoves.clear();
  for (int left = Random::Game().Range(LEAST, MOST + 1); left > 0; left--)
    saveData.rivalMoves.push_back(now + int64_t(Random::Game().Range(duration * 0.1f, duration * 0.95f)));
  saveData.numMatch++;
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();  // one a day, also for who ends the game at once
  crBattle.Stop();
  crBattle = StartRoutine(CRBattle());
  EventTracking::TrackEventShowdownStart();
  OnBattleChanged();
}

int64_t EventInstantShowdownManager::BattleEnd() const {
  return Lasting::End(saveData.durationBattle, saveData.configDurationBattle, saveData.Now());
}

Routine EventInstantShowdownManager::CRBattle() {
  while (battleStatus() == eBattleStatus::InBattle) {
    UpdateBattle();
    co_await RealSeconds(1);
  }
}

void EventInstantShowdownManager::UpdateBattle() {
  std::optional<int64_t> now = EventBots::TimeIn(saveData);
  if (battleStatus() != eBattleStatus::InBattle || !now || IsTakenOff()) return;
  // A level in which he has used some in time still counts, once it is won.
  if (*now >= BattleEnd() && (cacheScore == 0 || !RollixController::I->isLevelLoaded())) return EndBattle();
  int64_t time = *now + saveData.durationBattle - BattleEnd();  // of the battle itself
  int used = int(std::ranges::count_if(saveData.rivalMoves, [time](int64_t move) { return move <= time; }));
  if (used <= saveData.userBot.Score) return;  // also where a clock was set back
  saveData.userBot.Score = used;
  SetDataChanged();
  OnBattleChanged();
}

void EventInstantShowdownManager::EndBattle() {
  saveData.battleStatus = eBattleStatus::EndBattle;
  saveData.durationResult = saveData.Now() + saveData.configDurationResult;
  saveData.userBot.Score = int(saveData.rivalMoves.size());
  cacheScore = 0;
  SetDataChanged();
  OnBattleChanged();
}

std::vector<PrimitiveRewardInfo> EventInstantShowdownManager::BattleRewards() const {
  std::vector<RankPrize> prizes = RankPrize::FromTiers(saveData.listConfig);
  return prizes.empty() ? std::vector<PrimitiveRewardInfo>() : PrimitiveRewardInfo::CheckListConvertToCoin(prizes.back().rewards);
}

GivenRewards EventInstantShowdownManager::ClaimBattle() {
  if (battleStatus() != eBattleStatus::EndBattle) return {};
  std::vector<PrimitiveRewardInfo> prize = isPlayerWin() ? BattleRewards() : std::vector<PrimitiveRewardInfo>();
  saveData.battleStatus = eBattleStatus::None;
  saveData.isReadyBattle = false;
  saveData.totalWinCount++;
  saveData.userBot = bots.Make(1, {}, saveData.Now()).front();
  saveData.battleScore = 0;
  hasBattleNews = false;
  GivenRewards given = EndClaim(prize, eTLocationType::Event, eTEarnLocation::event_instant);
  OnBattleChanged();
  return given;
}

bool EventInstantShowdownManager::CountsBoosters() const {
  return canPlayBattle() && saveData.Now() < BattleEnd() && LevelEventCollect::CanCollect() && IsAvailableToCollect();
}

// A hammer or dynamite may still be put away by then.
void EventInstantShowdownManager::OnActiveBooster(BoosterType type, bool isBot) {
  if (type != BoosterType::Hammer && type != BoosterType::TNT) CountBooster(type, isBot);
}

void EventInstantShowdownManager::CountBooster(BoosterType type, bool isBot) {
  if (isBot || type != saveData.targetBoosterType) return;
  isLastCounted = CountsBoosters();
  if (!isLastCounted) return;
  cacheScore++;
  Vec3 gun = RollixController::I->BaseGun->object->Position();
  auto* effect = GamePoolManager::SpawnFx(Layouts::Load("Prefabs/Effects/CountedBooster"), gun)->Get<InstantShowdowEffect>();
  if (const BoosterConfigItem* booster = TargetBooster()) effect->UpdateIconImage(booster->UiIcon);
  effect->RunAnimationShow();
}

// One that comes back, because the level was won without it, doesn't count, also if time has run out since.
void EventInstantShowdownManager::OnUsingBooster(bool isUsed, BoosterType type) {
  if (!isUsed && type == saveData.targetBoosterType && cacheScore > 0 && isLastCounted) cacheScore--;
}

void EventInstantShowdownManager::OnLevelWon(bool) {
  if (int used = std::exchange(cacheScore, 0)) {
    saveData.battleScore += used;
    hasBattleNews = true;
    SetDataChanged();
    UpdateBattle();
  }
}

// ---- The life of the event

int EventInstantShowdownManager::GetClaimableRewardCount() const {
  return BoardEvent::GetClaimableRewardCount() + (battleStatus() == eBattleStatus::EndBattle && isPlayerWin());
}

void EventInstantShowdownManager::PayOwed(const std::string& window) {
  if (battleStatus() == eBattleStatus::InBattle) EndBattle();
  ClaimBattle();
  BoardEvent::PayOwed(window);
}

void EventInstantShowdownManager::TakeOver(const SaveData& last) {
  saveData.freeChance = last.freeChance;
  saveData.configDurationBattle = last.configDurationBattle;
  saveData.configDurationResult = last.configDurationResult;
  saveData.targetBoosterType = last.targetBoosterType;
  saveData.lastBattleDay = last.lastBattleDay;
  saveData.numMatch = last.numMatch;
  saveData.totalWinCount = last.totalWinCount;
}

void EventInstantShowdownManager::GoOnAfter(int64_t pause) {
  BoardEvent::GoOnAfter(pause);
  if (battleStatus() != eBattleStatus::InBattle) return;
  saveData.durationBattle += pause;
  for (int64_t& move : saveData.rivalMoves) move += pause;
}

// Only boosters are counted, no powers.
static BoosterType ReadTarget(const std::string& name) {
  BoosterType type = Parse<BoosterType>(name, true).value_or(BoosterType::None);
  if (IsBooster(type)) return type;
  std::vector<std::string> fitting;
  for (BoosterType booster : AllBoosters()) fitting.push_back(NameOf(booster));
  const char* key = EventInstantShowdownManager::KEY_TARGET_BOOSTER_TYPE;
  EventSlip{key, Text::Format("{0} can't be \"{1}\"; there are {2}", key, name, Text::Join(fitting, ", "))}.Tell();
  return BoosterType::None;
}

bool EventInstantShowdownManager::HandleConfig() {
  FirstWithoutNumber(KeyDict, {KEY_DURATION_BATTLE, KEY_DURATION_RESULT, KEY_BATTLE_FEE}).Tell();
  auto seconds = [this](const char* key, int64_t& value) {
    if (value < 0) value = int64_t(Text::ToFloat(KeyDict[key]).value_or(-1));
  };
  BoosterType target = ReadTarget(KeyDict[KEY_TARGET_BOOSTER_TYPE]);
  if (!IsBooster(saveData.targetBoosterType)) saveData.targetBoosterType = target;
  seconds(KEY_DURATION_BATTLE, saveData.configDurationBattle);
  seconds(KEY_DURATION_RESULT, saveData.configDurationResult);
  BattleFee = int(Text::ToFloat(KeyDict[KEY_BATTLE_FEE]).value_or(float(BattleFee)));
  return BoardEvent::HandleConfig();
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
