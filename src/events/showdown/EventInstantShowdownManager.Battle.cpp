// EventInstantShowdownManager.Battle.cpp: connects the timed battle with levels, with the server's time and with its prize.
#include "events/showdown/EventInstantShowdownManager.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/layouts/Layouts.h"
#include "framework/core/SaveGameManager.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "levelscreens/effects/PooledEffects.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "player/times/FreeAgain.h"
#include "services/analytics/TrackingEnums.h"

const BoosterConfigItem* EventInstantShowdownManager::TargetBooster() const {
  return GameConfig::I->BoosterConfig->GetBoosterConfigItem(saveData.targetBoosterType);
}

// ---- Its beginning and end

bool EventInstantShowdownManager::CanStartBattle() const {
  const bool isConfigured = saveData.targetBoosterType != BoosterType::None && saveData.configDurationBattle > 0;
  return IsAvailable() && battleStatus() == eBattleStatus::None && FreeAgain::TIMED_BATTLE.IsOpen() && isConfigured &&
         GetRemainTime() > saveData.configDurationBattle;  // It has to end before the event does.
}

void EventInstantShowdownManager::RememberBattleDayOfOldRecord() {
  if (saveData.lastBattleDay > 0) FreeAgain::TIMED_BATTLE.Remember(saveData.lastBattleDay);
}

void EventInstantShowdownManager::StartBattle() {
  if (!CanStartBattle()) return;
  saveData.Begin(saveData.Now());
  FreeAgain::TIMED_BATTLE.Take();
  saveData.numMatch++;
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();  // Ending the game right now doesn't bring another battle today.
  RunBattle();
  EventTracking::TrackEventShowdownStart();
  OnBattleChanged();
}

void EventInstantShowdownManager::RunBattle() {
  crBattle.Stop();
  crBattle = StartRoutine(CRBattle());
}

Routine EventInstantShowdownManager::CRBattle() {
  while (battleStatus() == eBattleStatus::InBattle) {
    UpdateBattle();
    co_await RealSeconds(1);
  }
}

void EventInstantShowdownManager::UpdateBattle() {
  RememberBattleDayOfOldRecord();
  const std::optional<int64_t> now = EventBots::TimeIn(saveData);
  if (battleStatus() != eBattleStatus::InBattle || !now || IsTakenOff()) return;

  // Boosters that were used in time still count if their level is won. So the battle waits for the end of that level.
  const bool waitsForLevel = cacheScore > 0 && RollixController::I->isLevelLoaded();
  if (*now >= BattleEnd() && !waitsForLevel) return EndBattle();

  if (!saveData.PlayOn(*now)) return;
  SetDataChanged();
  OnBattleChanged();
}

void EventInstantShowdownManager::EndBattle() {
  saveData.End(saveData.Now());
  cacheScore = 0;
  SetDataChanged();
  OnBattleChanged();
}

// ---- Its prize

// The last row of the prizes is that of the battle.
std::vector<PrimitiveRewardInfo> EventInstantShowdownManager::BattleRewards() const {
  const std::vector<RankPrize> prizes = RankPrize::FromTiers(saveData.listConfig);
  if (prizes.empty()) return {};
  return PrimitiveRewardInfo::CheckListConvertToCoin(prizes.back().rewards);
}

GivenRewards EventInstantShowdownManager::ClaimBattle() {
  if (battleStatus() != eBattleStatus::EndBattle) return {};
  std::vector<PrimitiveRewardInfo> prize;
  if (isPlayerWin()) prize = BattleRewards();
  saveData.Clear(bots.Make(1, {}, saveData.Now()).front());
  ReadRulesOfNextBattle();
  saveData.totalWinCount++;
  hasBattleNews = false;
  GivenRewards given = GiveMarked(prize, eTLocationType::Event, eTEarnLocation::event_instant);
  OnBattleChanged();
  return given;
}

// ---- Boosters in levels

bool EventInstantShowdownManager::CountsBoosters() const {
  return canPlayBattle() && saveData.Now() < BattleEnd() && LevelEventCollect::CanCollect() && IsAvailableToCollect();
}

// A booster was chosen. The player can still put away a hammer or dynamite; these count when they strike (OnProcessBooster).
void EventInstantShowdownManager::OnActiveBooster(BoosterType type, bool isBot) {
  if (type != BoosterType::Hammer && type != BoosterType::TNT) CountBooster(type, isBot);
}

void EventInstantShowdownManager::CountBooster(BoosterType type, bool isBot) {
  if (isBot || type != saveData.targetBoosterType) return;
  isLastCounted = CountsBoosters();
  if (!isLastCounted) return;
  cacheScore++;
  const Vec3 gun = RollixController::I->BaseGun->object->Position();
  auto* effect = GamePoolManager::SpawnFx(Layouts::Load("Prefabs/Effects/CountedBooster"), gun)->Get<InstantShowdowEffect>();
  if (const BoosterConfigItem* booster = TargetBooster()) effect->UpdateIconImage(booster->UiIcon);
  effect->RunAnimationShow();
}

// A booster comes back if the level was won without it. Then it doesn't count, even if the battle's time has run out since.
void EventInstantShowdownManager::OnUsingBooster(bool isUsed, BoosterType type) {
  if (!isUsed && type == saveData.targetBoosterType && cacheScore > 0 && isLastCounted) cacheScore--;
}

void EventInstantShowdownManager::OnLevelWon(bool) {
  if (cacheScore == 0) return;
  saveData.battleScore += cacheScore;
  cacheScore = 0;
  hasBattleNews = true;
  SetDataChanged();
  UpdateBattle();
}
