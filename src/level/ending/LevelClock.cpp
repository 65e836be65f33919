// LevelClock.cpp: which levels have a clock, when it runs, and how a level ends when its time is up.
#include "level/ending/LevelClock.h"

#include <cmath>

#include "level/boosters/LevelBoosters.h"
#include "level/bosses/BossFight.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

FIELDS_OF(LevelClock, pvpTime)

void LevelClock::OnEnable() { Listen(LevelEvents::OnClearLevel, &LevelClock::Stop); }

void LevelClock::Begin() {
  const RollixController& session = *Session();
  if (session.IsPvp()) SetKind(eKind::Match, pvpTime);
  else if (session.IsLevelBonus) SetKind(eKind::Miner, session.targetAmount);
  else if (session.targetType == TargetType::Boss) SetKind(eKind::Boss, session.GetBossTime());
  else if (session.targetType == TargetType::Living) SetKind(eKind::Living, session.targetAmount);
  else return Stop();
  StartRoutine(CRTime());
  if (kind == eKind::Match) StartRoutine(CRPvpStick());
}

void LevelClock::SetKind(eKind newKind, int seconds) {
  StopAllRoutines();
  kind = newKind;
  length = left = float(seconds);
}

int LevelClock::pvpTimeCountdown() const { return int(std::ceil(left)); }

// The time of a match stands only while the whole level does, since all other stops hold up only one side.
bool LevelClock::IsRunning() const {
  const RollixController& session = *Session();
  if (!session.IsPlaying() || session.IsEnd()) return false;
  return kind == eKind::Match || (session.isMoving() && !session.isPauseTime());
}

Routine LevelClock::CRTime() {
  co_await Until([this] { return IsRunning(); });
  while (left > 0) {
    co_await NextFrame();
    if (IsRunning()) left = std::max(left - CoreGameTime::deltaTime(), 0.0f);
  }
  co_await CREndLevel();
}

Routine LevelClock::CREndLevel() {
  RollixController& session = *Session();
  LevelBoosters::I->PutAimedAway();
  const bool isWonByTime = kind == eKind::Miner || kind == eKind::Living;
  if (isWonByTime) {
    session.SetWinWithWait();
    co_return;
  }
  const LevelStop noShots(eStop::Shots);
  co_await session.CRWaitForMatchFx();
  if (session.IsEnd()) co_return;
  if (kind == eKind::Match) JudgeMatch();
  else if (BossFight::StillFighting()) session.SetGameover(eLoseReason::OutOfTime);
  else session.SetWinWithWait();
}

// Tells of each second of a match, down to 0.
Routine LevelClock::CRPvpStick() {
  co_await Until([this] { return IsRunning(); });
  int lastTold = -1;
  while (lastTold != 0 && (IsUp() || !Session()->IsEnd())) {
    const int seconds = pvpTimeCountdown();
    if (seconds != lastTold) {
      lastTold = seconds;
      LevelEvents::OnPvpTimeChanged();
    }
    co_await NextFrame();
  }
}

void LevelClock::JudgeMatch() const {
  RollixController& session = *Session();
  const BaseGun* player = session.BaseGun;
  const BaseGun* opponent = session.OpponentGun;
  // A side may have reached its goal by what was still at work as the time was up.
  if (session.IsGoalReached(false)) return session.EndMatch(player);
  if (session.IsGoalReached(true)) return session.EndMatch(opponent);
  const int collectedByPlayer = session.targetCollectDict.Collected();
  const int collectedByOpponent = session.opponentTargetCollectDict.Collected();
  if (collectedByPlayer == collectedByOpponent) return session.EndMatch(nullptr);
  session.EndMatch(collectedByPlayer > collectedByOpponent ? player : opponent);
}
