#include "gameplay/balls/ShootGunController.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelView.h"
#include "gameplay/session/RollixController.h"

// It spins, and shoots off what is left to all sides. A skipped show ends it.
Routine ShootGunController::CRShootRemainBalls(int remain) {
  RollixController* session = RollixController::I;
  if (remain < 1) {
    co_await NextFrame();
    co_return;
  }
  Tweens::Kill(object);
  Tweens::RotateBy(object, -CoreGameRandom::Range(randomRotate.x, randomRotate.y), gunRotateTime)
      .SetLoops(-1, eLoopType::Incremental);
  LevelView::Now().ShowSkipText();
  for (int shot = 0; shot < remain && !session->IsShowSkipped(); shot++) {
    Vec2 up = Direction(object->Angle() + 90);
    if (boosterBall) ShootBomb(up);
    else if (arrowBall) ShootArrowBall(up);
    else TweenShootBallEndGame();
    (isBot ? session->OpponentRemainShoot : session->RemainShoot)--;
    if (!isBot) LevelEvents::OnRemainShootChanged();
    PlayGunAnim("GunCannon_Win", Random::Game().Range(gunAnimDelayTime.x, gunAnimDelayTime.y));
    co_await Seconds(shot % 2 == 0 ? gunAnimDelayTime.x : gunAnimDelayTime.y);
  }
  Tweens::Kill(object);
}

// One ball flies towards the edge of the screen, and bursts there for points.
void ShootGunController::TweenShootBallEndGame() {
  constexpr float FAR = 20;
  constexpr eEase EASES[] = {eEase::OutQuad, eEase::OutCubic, eEase::OutQuart};
  BallController* shot = currentBall;
  Vec3 middle = object->Position(), way = Vec3(Direction(object->Angle() + 90));
  CheckShootSound(way);
  Vec3 edge = middle + way * (FAR / 4);
  for (const CastHit& hit : Physics::RayCastAll(middle + way * FAR, -Vec2(way), FAR, LayerMask(LAYER_OBSTACLE)))
    if (hit.GetObject()->IsChildOf(RollixController::I->ScreenBorder)) {
      edge = hit.point;
      break;
    }
  Tweens::Kill(shot->object);
  shot->object->SetLocalPosition(shot->object->LocalPosition() + Vec3(offsetShootEnd));
  shot->object->SetParent(nullptr);
  shot->ball->SetFrontFrame();
  float seconds = ballEndSpeed * Vec2(edge - shot->object->Position()).Length() / shootRadius;
  Tweens::Move(shot->object, middle + (edge - middle) * Random::Game().Range(0.8f, 1.0f), seconds)
      .SetEase(EASES[Random::Game().Range(0, 3)])
      .OnComplete(Do(shot, [this, shot] {
    Vec3 place = shot->object->Position();
    shot->DestroyBall({.origin = currentBall, .isBot = isBot});
    RollixController::I->AddScoreWithText(isBot, 100, place, ScoreTextType::number, ScoreTextType::number, 0);
  }));
  currentBall = nextBall;
  LoadNext();
}
