// ShootGunController.Volley.cpp: at the end of a level the cannon spins, and fires all remaining shots to all sides for
// points. No level asks for it now.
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

// Seconds after the first and after the second shot of each pair.
static constexpr float SHORT_PAUSE = 0.1f, LONG_PAUSE = 0.2f;

Routine ShootGunController::CRShootRemainBalls(int remain) {
  constexpr float DEGREES_OF_STEP = 15, SECONDS_OF_STEP = 0.1f;  // of the gun's spin
  RollixController* session = RollixController::I;
  if (remain < 1) {
    co_await NextFrame();
    co_return;
  }
  Tweens::Kill(object);
  Tweens::RotateBy(object, -DEGREES_OF_STEP, SECONDS_OF_STEP).SetLoops(-1, eLoopType::Incremental);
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
    PlayGunAnim("GunCannon_Win", Random::Game().Range(SHORT_PAUSE, LONG_PAUSE));
    const bool isFirstOfPair = shot % 2 == 0;
    co_await Seconds(isFirstOfPair ? SHORT_PAUSE : LONG_PAUSE);
  }
  Tweens::Kill(object);
}

// One ball flies toward the edge of the screen, and bursts a little before it.
void ShootGunController::TweenShootBallEndGame() {
  constexpr float FAR = 20;
  constexpr int POINTS = 100;
  constexpr float SPEED = 5 / 0.3f;  // units a second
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
  const float seconds = Vec2(edge - shot->object->Position()).Length() / SPEED;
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
