// LevelRevival.cpp: lets the chains roll back or gives more shots, and lets the player shoot again.
#include "level/ending/LevelRevival.h"

#include <cassert>

#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/map/Gates.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"

void LevelRevival::GoOn() {
  assert(!session.IsWin() && "nobody takes a win back");
  session.outcome = eLevelOutcome::None;
  if (session.CurrentGun()) session.CurrentGun()->ShowAim();
}

// ---- The chains roll back

void LevelRevival::Revive() {
  LevelInput::OnDone(RecordEventType::Revive, {});
  for (const Ref<PathController>& path : session.curveControllers) {
    path->RevivePushBack();
    if (path->endGate) path->endGate->PlayIdle();
  }
  CoreGameSoundExt::PlaySound("Ball_out");
  session.StartRoutine(DelayEnableShootAfterRevive());
}

Routine LevelRevival::DelayEnableShootAfterRevive() {
  const LevelStop noShots(eStop::Shots);
  co_await NextFrame();
  GoOn();
  // Chains that were rushing in as the level was lost go on only now.
  co_await Until(
      [this] { return std::ranges::none_of(session.curveControllers, [](const auto& path) { return path->IsRushing(); }); });
}

// ---- The player gets more shots

void LevelRevival::ContinuePlayWhenOutOfBall(int addBallNumber) {
  constexpr float SECONDS_TO_GO_ON = 0.2f;
  LevelInput::OnDone(RecordEventType::Revive, {float(addBallNumber), 0, 0});
  session.RemainShoot = addBallNumber;
  LevelEvents::OnRemainShootChanged();
  LevelEvents::OnAddMoreMove(addBallNumber);
  CoreGameSoundExt::PlaySound("ExtraShots");
  session.StartRoutine(WattingContinuePlay(SECONDS_TO_GO_ON));
}

Routine LevelRevival::WattingContinuePlay(float delay) {
  co_await Seconds(delay);
  GoOn();
}
