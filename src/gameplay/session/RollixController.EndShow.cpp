#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"

constexpr int SHOT_SCORE = 100;

// Shots that are left become score and coins.
Routine RollixController::ConvertBallToPowersEndGame() {
  for (int paid = 0; RemainShoot > 0 && !IsSkipEndgameStep; RemainShoot--) {
    OnRemainShootChanged();
    Score += SHOT_SCORE;
    if (paid++ < 10) {
      CollectingObjectCount++;
      CollectCoinAnimation(CurrentGun()->object->Position(), Do(this, [this] { Landed(); }));
    }
    CoreGameSoundExt::PlaySoundOne("endGameConvert");
    co_await Seconds(0.1f);
  }
  RemainShoot = 0;
  OnRemainShootChanged();
}

// What is left of the chains bursts, from the heads on.
Routine RollixController::WinClearHeadAndTail() {
  for (bool any = true; any && !IsSkipEndgameStep;) {
    any = false;
    for (const Ref<PathController>& path : curveControllers) {
      if (path->ballList.empty()) continue;
      any = true;
      path->ballList.front()->DestroyBall(BallStyle::None, nullptr, false, false, true, false);
    }
    if (any) co_await Seconds(0.05f);
  }
}
