// BaseObstacle.cpp: how covers break.
#include "level/balls/BaseObstacle.h"

#include "engine/core/Random.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/effects/CoreGameSound.h"
#include "level/map/AdornmentSnowMan.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Breaks the covers on balls and gives them back to their pool. A shot comes in through Touch or
// SettleBeside, and both ask IsBrokenBy. Touch then calls DestroyObstacle itself, while
// SettleBeside sends a blow to the covered ball. DestroyObstacle ends in LeaveBall, except for a
// chain or vine that still has a layer. Snow can also throw pieces to the snowmen, and the level
// waits for their flight.
FIELDS_OF(BaseObstacle, Optional(destroyFx), canMatch, isBreakOnHit, isBreakOnSnap)
FIELDS_OF(ChainObstacle, one, two, sound)
FIELDS_OF(IceObstacle)
FIELDS_OF(SnowObstacle, Optional(snowFly), skeleton)

void BaseObstacle::Touch(const BallController& shot) {
  if (isBreakOnHit && IsBrokenBy(shot)) DestroyObstacle();
}

// A blow to the covered ball breaks only the cover.
bool BaseObstacle::SettleBeside(BallController& shot) {
  if (!isBreakOnSnap || !IsBrokenBy(shot)) return false;
  // The blow goes through the holder of the covered ball. It names the shot as its origin and
  // passes on the shot's isDestroyByBot.
  owner->DestroyBall({.origin = &shot, .isHit = true, .isBot = shot.isDestroyByBot});
  return true;
}

void BaseObstacle::ShowDestroyFX() {
  if (destroyFx) GamePoolManager::SpawnFx(destroyFx, object->Position());
}

void BaseObstacle::LeaveBall() {
  // The record and the pointer are cleared before Despawn, so the ball no longer refers to the
  // cover when that goes to the pool. ReGetRenderers comes last, once the cover has left.
  owner->fixedBallInfo.obstacle = ExtraObstacleType::None;
  owner->obstacle = nullptr;
  GamePoolManager::BallPool()->Despawn(object);
  owner->ReGetRenderers();
}

// ---- Chains and vines

void ChainObstacle::SetData(BallController* ball) {
  BaseObstacle::SetData(ball);
  const ExtraObstacleType type = ball->fixedBallInfo.obstacle;
  const bool hasOneLayer = type == ExtraObstacleType::ChainOneLayer || type == ExtraObstacleType::VineOneLayer;
  // Set both ways, because a chain from the pool may come back with its second picture hidden.
  two->SetActive(!hasOneLayer);
}

static ExtraObstacleType WithoutOneLayer(ExtraObstacleType type) {
  switch (type) {
    case ExtraObstacleType::VineTowLayer: return ExtraObstacleType::VineOneLayer;
    case ExtraObstacleType::ChainTowLayer: return ExtraObstacleType::ChainOneLayer;
    default: return ExtraObstacleType::None;
  }
}

void ChainObstacle::DestroyObstacle() {
  CoreGameSoundExt::PlaySoundOne(sound);
  ShowDestroyFX();
  // A reference into the holder's record, so the new type is stored there, and SetData reads it to
  // hide the second picture. With VineTowLayer, the first hit stores VineOneLayer and keeps the
  // cover; the second stores None, and LeaveBall runs.
  ExtraObstacleType& type = owner->fixedBallInfo.obstacle;
  type = WithoutOneLayer(type);
  if (type == ExtraObstacleType::None) LeaveBall();
  else SetData(owner);
}

// ---- Ice

bool IceObstacle::IsBrokenBy(const BallController& shot) const {
  // Compares with the color the record has now, so a covered ball that has changed its color needs
  // a shot of the new one.
  return shot.fixedBallInfo.clearStyle == owner->fixedBallInfo.clearStyle;
}

void IceObstacle::DestroyObstacle() {
  ShowDestroyFX();
  LeaveBall();
  CoreGameSoundExt::PlaySoundOne("Match_iceball");
}

// ---- Snow

void SnowObstacle::ReplayAnim() {
  skeleton->ClearAll();
  skeleton->Play("animation");
}

void SnowObstacle::DestroyObstacle() {
  ShowDestroyFX();
  const std::vector<LevelTargetInfo>& targets = RollixController::I->levelConfig->levelTargetInfos;
  const bool hasSnowmen = std::ranges::count(targets, BallStyle::SceneSnow, &LevelTargetInfo::subType) > 0;
  // Must come before LeaveBall: the pieces start at this object's position, and LeaveBall gives
  // the object away.
  if (hasSnowmen) ThrowSnow();
  LeaveBall();
}

// Some pieces fly to the first snowman that isn't complete. When it has enough, the rest flies to the next one.
void SnowObstacle::ThrowSnow() {
  const int count = Random::Session().Range(3, 6);
  if (!snowFly) return;
  for (int i = 0; i < count; i++) {
    const bool isLarge = i < 2;
    // Asked anew for each piece, since AddSnow may have completed the last one. If none is
    // incomplete, the remaining pieces are left out.
    AdornmentSnowMan* snowman = AdornmentSnowMan::FirstIncomplete();
    if (!snowman) return;
    Object* piece = SpawnPiece(isLarge, snowman->object->Position());
    // Counted at the start of the flight, not at its end, so that the next piece already sees
    // whether this snowman has enough.
    snowman->AddSnow();
    FlyToSnowman(piece, snowman);
  }
}

Object* SnowObstacle::SpawnPiece(bool isLarge, Vec2 target) const {
  constexpr float RADIUS = 0.6f, SCALE_OF_LARGE = 1.5f;
  Random& random = Random::Session();
  const float angle = random.Range(0.0f, 360.0f);
  // For example, a random value of 0.25 gives 0.6 * 0.5 = 0.3: a quarter of the pieces fall within
  // half the radius.
  const float fromMiddle = RADIUS * std::sqrt(random.Value());  // The root spreads the pieces evenly over a circle.
  Object* piece = GamePoolManager::FxPool()->Spawn(snowFly, object->Position() + Vec3(Direction(angle) * fromMiddle));
  piece->SetLocalScale(isLarge ? SCALE_OF_LARGE : random.Range(1.0f, 1.2f));
  piece->SetAngle(AngleOf(target - Vec2(piece->Position())) + 90);
  return piece;
}

// Static, and the tween hangs on the session's object, because the cover goes back to its pool
// right after the throw.
void SnowObstacle::FlyToSnowman(Object* piece, const Ref<AdornmentSnowMan>& snowman) {
  RollixController* session = RollixController::I;
  const float seconds = Random::Session().Range(0.5f, 0.7f);
  // The level waits with its result until the tween is gone, and with it the function that keeps this object.
  auto flying = std::make_shared<SpecialAction>(SpecialAction::Begin());
  Tweens::Move(piece, snowman->object->Position(), seconds)
      .SetTarget(session->object)
      .OnComplete(Do(session, [snowman, flying, piece = Ref<Object>(piece)] {
    // The snowman may be gone by now. The piece is given back either way.
    if (snowman) LevelEvents::OnSubCollect(snowman);
    GamePoolManager::FxPool()->Despawn(piece);
  }));
}
