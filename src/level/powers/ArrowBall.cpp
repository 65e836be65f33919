// ArrowBall.cpp: what an arrow strikes.
#include "level/powers/ArrowBall.h"

#include "engine/physics/Physics.h"
#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Shoot shows the trail, and ActiveSpecialBall settles the shot: FindTarget casts a ray along the
// holder's direction of flight, and Strike deals with the ball found. The result of the level is
// checked even when the arrow meets nothing.
FIELDS_OF(ArrowBall, radius, effectTrail)

void ArrowBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  effectTrail->SetActive(false);
}

void ArrowBall::Shoot() { effectTrail->SetActive(true); }

void ArrowBall::ActiveSpecialBall(const FixedBallInfo&, bool) {
  const bool isBot = owner->isDestroyByBot;
  if (BallController* target = FindTarget()) Strike(target);
  Session()->CheckResult(isBot);  // After other shots the gun does this.
}

// The wall is looked for first, over the same stretch as the balls. Hits that belong to no ball of
// a chain are passed over.
BallController* ArrowBall::FindTarget() const {
  const Vec3 place = object->Position();
  const Vec3 direction = owner->MoveDirect;
  const bool isWallAhead = bool(Physics::RayCast(place, direction, radius, LayerMask(LAYER_OBSTACLE)));
  if (isWallAhead) return nullptr;
  for (const CastHit& hit : Physics::RayCastAll(place, direction, radius, LayerMask(LAYER_BALL)))
    if (BallController* ball = BallController::OfChain(hit.collider)) return ball;
  return nullptr;
}

// Path and index are read before the blow, since CloseUp needs them afterwards. A stone stays
// whole, yet its path is still told to close up.
void ArrowBall::Strike(BallController* ball) {
  PathController* path = ball->PathController;
  const int index = ball->IndexOnPath;
  const bool isBot = owner->isDestroyByBot;
  Session()->GetCoinFarthestCollectDistance({ball});
  CoreGameSoundExt::PlaySound("Arrow01");
  if (!ball->IsStone()) ball->DestroyBall({.by = BallStyle::Bomb, .origin = owner, .isBot = isBot});
  path->CloseUp(isBot, index);
}
