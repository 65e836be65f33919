// RollixController.Revive.cpp: a lost level goes on, with its chains pulled back or with more shots.
#include "gameplay/session/RollixController.h"

#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"

// Pulls the chains back first; the level still counts as lost until DelayEnableShootAfterRevive
// calls GoOn a frame later.
void RollixController::Revive() {
  LevelInput::OnDone(RecordEventType::Revive, {});
  for (const Ref<PathController>& path : curveControllers) {
    path->RevivePushBack();
    if (path->endGate) path->endGate->PlayIdle();
  }
  CoreGameSoundExt::PlaySound("Ball_out");
  StartRoutine(DelayEnableShootAfterRevive());
  CheckStartSlideGun();
}

// Both ways of reviving end here. The outcome is cleared before the aim comes back.
void RollixController::GoOn() {
  outcome = eLevelOutcome::None;
  if (CurrentGun()) CurrentGun()->ShowAim();
}

Routine RollixController::DelayEnableShootAfterRevive() {
  // Lives as long as the routine does, so shots stay held until the wait at the end is over,
  // though GoOn has already shown the aim.
  LevelStop noShots(eStop::Shots);
  co_await NextFrame();
  GoOn();
  // Chains that were rushing in as the level was lost go on only now.
  co_await Until([this] { return std::ranges::none_of(curveControllers, [](const auto& path) { return path->IsRushing(); }); });
}

void RollixController::ContinuePlayWhenOutOfBall(int addBallNumber) {
  LevelInput::OnDone(RecordEventType::Revive, {float(addBallNumber), 0, 0});
  // Sets the number of shots and doesn't add to it: with 5, exactly 5 are left. It comes before
  // the events, so that listeners find the new number.
  RemainShoot = addBallNumber;
  LevelEvents::OnRemainShootChanged();
  LevelEvents::OnAddMoreMove(addBallNumber);
  CoreGameSoundExt::PlaySound("ExtraShots");
  constexpr float SECONDS_TO_GO_ON = 0.2f;
  StartRoutine(WattingContinuePlay(SECONDS_TO_GO_ON));
  CheckStartSlideGun();
}

Routine RollixController::WattingContinuePlay(float delay) {
  co_await Seconds(delay);
  GoOn();
}
