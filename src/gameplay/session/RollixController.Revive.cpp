#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"

void RollixController::Revive() {
  CanShoot = IsHitHole = false;
  for (const Ref<PathController>& path : curveControllers) {
    path->RevivePushBack();
    if (path->endGate) path->endGate->PlayIdle();
  }
  CoreGameSoundExt::PlaySound("Ball_out");
  StartRoutine(DelayEnableShootAfterRevive());
}

Routine RollixController::DelayEnableShootAfterRevive() {
  co_await NextFrame();
  co_await Until([this] {
    return std::none_of(curveControllers.begin(), curveControllers.end(), [](const auto& path) { return path->isAcePush; });
  });
  IsPlaying = isMoving = CanShoot = true;
  IsWin = IsLose = IsEnd = false;
}

void RollixController::ContinuePlayWhenOutOfBall(int addBallNumber) {
  isMoving = true;
  RemainShoot = addBallNumber;
  OnRemainShootChanged();
  OnAddMoreMove(addBallNumber);
  StartRoutine(WattingContinuePlay(0.2f));
}

Routine RollixController::WattingContinuePlay(float delay) {
  if (delay > 0) co_await Seconds(delay);
  IsLose = IsEnd = false;
  IsPlaying = CanShoot = true;
}
