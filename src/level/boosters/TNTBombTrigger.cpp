// TNTBombTrigger.cpp: a flame runs, and burns what it touches.
#include "level/boosters/TNTBombTrigger.h"

#include <cassert>

#include "engine/physics/Physics.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/boosters/TNTBombBall.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "player/levels/PaidHelp.h"

// Moves the object along the points with a tween, whose updates call Touch to search a circle
// around the new position. `touched` is shared by all steps of a run, and HasStruck reads it
// afterwards.
FIELDS_OF(TNTBombTrigger, radius)

Tween TNTBombTrigger::Run(std::vector<Vec3> points, float speed, bool isBot) {
  assert(!points.empty());
  touched.clear();
  // Must come before the return statement, which moves the points away.
  object->SetPosition(points.front());
  return Tweens::Path(object, std::move(points), speed)
      .SetSpeedBased()
      .SetEase(eEase::Linear)
      .SetFixedStep()  // A slow frame takes several small steps, so the flame jumps over no ball.
      .OnUpdate(Do(this, [=, this] { Touch(isBot); }));
}

void TNTBombTrigger::OnDisable() { Tweens::Kill(object); }

void TNTBombTrigger::Touch(bool isBot) {
  const CoreGameSound::FromAfar opponent(isBot);
  const bool isPlayers = !isBot && setOffBy != BoosterType::None;
  for (Collider* collider : Physics::OverlapCircle(object->Position(), radius, LayerMask(LAYER_BALL, LAYER_NO_VISIBLE))) {
    // Charges are handled before the ball check, because that check skips every collider without a
    // ball.
    if (auto* charge = collider->Get<TNTBombBallActive>()) charge->DestroyBall();
    auto* ball = collider->Get<BallController>();
    if (!ball || ball->IsStone()) continue;
    // Circles of successive steps can overlap, so a ball may be found again; without this, its
    // strike would count twice.
    const bool isHitBefore = std::ranges::count(touched, Ref(ball)) > 0;
    if (isHitBefore) continue;
    touched.push_back(ball);
    if (isPlayers) PaidHelp::I->UseByStrike(setOffBy);
    ball->DestroyBall({.by = BallStyle::Bomb, .isBot = isBot});
  }
}
