/*
 * Counts a single time down to zero, frame by frame, and then decides how the level ends. Begin
 * chooses the kind and the seconds and starts the routines; SetKind first stops those of the level
 * before, so that no old countdown goes on changing `left`. CRTime counts, waits for what is still
 * at work and hands a match to JudgeMatch. CRPvpStick only reads `left`, and tells listeners when
 * the whole seconds change.
 */
#include "gameplay/session/LevelClock.h"

#include <cmath>

#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(LevelClock, pvpTime)

void LevelClock::OnEnable() { Listen(LevelEvents::OnClearLevel, &LevelClock::Stop); }

void LevelClock::Begin() {
  const RollixController& session = *Session();
  if (session.IsPvp()) SetKind(eKind::Match, pvpTime);
  else if (session.IsLevelBonus) SetKind(eKind::Miner, session.targetAmount);
  else if (session.targetType == TargetType::Boss) SetKind(eKind::Boss, session.GetBossTime());
  else if (session.targetType == TargetType::Living) SetKind(eKind::Living, session.targetAmount);
  else return Stop();
  // Must come after SetKind, which stops all routines.
  StartRoutine(CRTime());
  if (kind == eKind::Match) StartRoutine(CRPvpStick());
}

void LevelClock::SetKind(eKind newKind, int seconds) {
  StopAllRoutines();
  kind = newKind;
  length = left = float(seconds);
}

int LevelClock::pvpTimeCountdown() const { return int(std::ceil(left)); }

// Nothing stops the time of a match, except its end and what stops both players.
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
  RollixController& session = *Session();
  LevelBoosters::I->PutAimedAway();
  if (kind == eKind::Miner || kind == eKind::Living) {
    session.SetWinWithWait();
    co_return;
  }
  // Held until this routine ends, so that no new shot falls between the end of the time and the
  // verdict.
  LevelStop noShots(eStop::Shots);
  co_await session.CRWaitForMatchFx();
  // What was still at work may have ended the level meanwhile, and then no second verdict may
  // follow.
  if (session.IsEnd()) co_return;
  if (kind == eKind::Match) JudgeMatch();
  else if (BaseBoss::StillFighting()) session.SetGameover(eLoseReason::OutOfTime);
  else session.SetWinWithWait();
}

Routine LevelClock::CRPvpStick() {
  co_await Until([this] { return IsRunning(); });
  // The countdown is never -1, so its first number is told at once. IsUp keeps the loop going
  // after the session's end until 0 is told too.
  for (int told = -1; told != 0 && (IsUp() || !Session()->IsEnd()); co_await NextFrame()) {
    if (told == pvpTimeCountdown()) continue;
    told = pvpTimeCountdown();
    LevelEvents::OnPvpTimeChanged();
  }
}

static int Collected(const Map<BallStyle, TargetInfo>& targets) {
  int all = 0;
  for (const auto& [style, target] : targets) all += target.current;
  return all;
}

void LevelClock::JudgeMatch() const {
  RollixController& session = *Session();
  const BaseGun *player = session.BaseGun, *opponent = session.OpponentGun;
  if (session.IsGoalReached(false)) return session.EndMatch(player);  // by what was still at work
  if (session.IsGoalReached(true)) return session.EndMatch(opponent);
  int own = Collected(session.targetCollectDict), other = Collected(session.opponentTargetCollectDict);
  // 5 to 2 is a draw, since both have some, and so is 0 to 0; 3 to 0 wins.
  bool isDraw = own == other || (own > 0 && other > 0);
  session.EndMatch(isDraw ? nullptr : own > other ? player : opponent);
}
