// ShootGunController.Volley.cpp: at the end of a level the cannon spins, and fires all remaining shots to all sides for
// points. No level asks for it now.
#include "level/guns/ShootGunController.h"

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallController.h"
#include "level/balls/BaseBall.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelView.h"
#include "level/session/RollixController.h"

static constexpr Vec2 gunAnimDelayTime = {0.1f, 0.2f};  // seconds after the first and after the second shot of each pair

Routine ShootGunController::CRShootRemainBalls(int remain) {
  constexpr float DEGREES_OF_STEP = 15, gunRotateTime = 0.1f;  // The gun spins in steps of so many degrees and seconds.
  RollixController* session = RollixController::I;
  if (remain < 1) {
    co_await NextFrame();
    co_return;
  }
  Tweens::Kill(object);
  Tweens::RotateBy(object, -DEGREES_OF_STEP, gunRotateTime).SetLoops(-1, eLoopType::Incremental);
  LevelView::Now().ShowSkipText();
  for (int shot = 0; shot < remain && !session->IsShowSkipped(); shot++) {
    const Vec2 direction = Direction(object->Angle() + 90);
    if (boosterBall) ShootBomb(direction);
    else if (arrowBall) ShootArrowBall(direction);
    else TweenShootBallEndGame();
    if (isBot) {
      session->OpponentRemainShoot--;
    } else {
      session->RemainShoot--;
      LevelEvents::OnRemainShootChanged();
    }
    PlayGunAnim("GunCannon_Win", Random::Game().Range(gunAnimDelayTime.x, gunAnimDelayTime.y));
    const bool isFirstOfPair = shot % 2 == 0;
    co_await Seconds(isFirstOfPair ? gunAnimDelayTime.x : gunAnimDelayTime.y);
  }
  Tweens::Kill(object);
}

// One ball flies toward the edge of the screen, and bursts a little before it.
void ShootGunController::TweenShootBallEndGame() {
  constexpr float FAR = 20;
  constexpr int POINTS = 100;
  constexpr float ballEndSpeed = 0.3f, shootRadius = 5;  // A ball flies 5 units in 0.3 seconds.
  constexpr eEase EASES[] = {eEase::OutQuad, eEase::OutCubic, eEase::OutQuart};
  BallController* shot = currentBall;
  const Vec3 middle = object->Position();
  const Vec3 direction = Vec3(Direction(object->Angle() + 90));
  CheckShootSound(direction);

  Vec3 edge = middle + direction * (FAR / 4);  // if the level has no border there
  for (const CastHit& hit : Physics::RayCastAll(middle + direction * FAR, -Vec2(direction), FAR, LayerMask(LAYER_OBSTACLE))) {
    if (!hit.GetObject()->IsChildOf(RollixController::I->ScreenBorder)) continue;
    edge = hit.point;
    break;
  }

  Tweens::Kill(shot->object);
  shot->object->SetParent(nullptr);
  shot->ball->SetFrontFrame();
  const float seconds = Vec2(edge - shot->object->Position()).Length() * ballEndSpeed / shootRadius;
  const Vec3 end = middle + (edge - middle) * Random::Game().Range(0.8f, 1.0f);
  const eEase ease = EASES[Random::Game().Range(0, 3)];
  Tweens::Move(shot->object, end, seconds).SetEase(ease).OnComplete(Do(shot, [this, shot] {
    const Vec3 place = shot->object->Position();
    shot->DestroyBall({.origin = currentBall, .isBot = isBot});
    RollixController::I->AddScoreWithText(isBot, POINTS, place, ScoreTextType::number, ScoreTextType::number, 0);
  }));
  currentBall = nextBall;
  LoadNext();
}
