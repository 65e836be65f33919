/*
 * Breaks the covers that sit on balls. DestroyObstacle shows the effect and then either takes off
 * one layer, as a double chain or vine does, or ends in LeaveBall, which parts cover and ball.
 * Snow also throws pieces to the snowmen, a queue in the session that each broken cover fills from
 * the front.
 */
#include "gameplay/balls/BaseObstacle.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/Adornments.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(BaseObstacle, Optional(destroyFx), canMatch, isBreakOnHit, isBreakOnSnap)
FIELDS_OF(ChainObstacle, one, two, sound)
FIELDS_OF(IceObstacle)
FIELDS_OF(SnowObstacle, Optional(snowFly), skeleton)

void BaseObstacle::ShowDestroyFX() {
  if (destroyFx) GamePoolManager::SpawnFx(destroyFx, object->Position());
}

// The ball gathers its renderers last, when the cover is already unlinked and back in the pool.
// `owner` itself stays set, which is why it can still be used here.
void BaseObstacle::LeaveBall() {
  owner->obstacle = nullptr;
  GamePoolManager::BallPool()->Despawn(object);
  owner->ReGetRenderers();
}

// ---- Layers

void ChainObstacle::SetData(BallController* ball) {
  BaseObstacle::SetData(ball);
  ExtraObstacleType type = ball->fixedBallInfo.obstacle;
  two->SetActive(type != ExtraObstacleType::ChainOneLayer && type != ExtraObstacleType::VineOneLayer);
}

void ChainObstacle::DestroyObstacle() {
  CoreGameSoundExt::PlaySoundOne(sound);
  ShowDestroyFX();
  // A reference: the change goes into the ball's record, where SetData reads it. ChainTowLayer
  // becomes ChainOneLayer, SetData hides `two` and the cover stays; the next break writes None and
  // the cover leaves.
  ExtraObstacleType& type = owner->fixedBallInfo.obstacle;
  if (type == ExtraObstacleType::VineTowLayer || type == ExtraObstacleType::ChainTowLayer) {
    type = type == ExtraObstacleType::VineTowLayer ? ExtraObstacleType::VineOneLayer : ExtraObstacleType::ChainOneLayer;
    return SetData(owner);
  }
  type = ExtraObstacleType::None;
  LeaveBall();
}

// ---- Ice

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
  // Only the first target of the level is looked at. The pieces start from the cover's position,
  // so they are thrown before it goes back to the pool.
  if (!targets.empty() && targets[0].subType == BallStyle::SceneSnow) ThrowSnow();
  LeaveBall();
}

// Some pieces for the first snowman; when that is full, the rest is for the next one.
void SnowObstacle::ThrowSnow() {
  RollixController* session = RollixController::I;
  std::vector<Ref<AdornmentSnowMan>>& snowmen = session->listCollectAdorments;
  Random& chance = Random::Session();
  int count = chance.Range(3, 6);
  for (int i = 0; i < count && !snowmen.empty() && snowFly; i++) {
    // A copy, since the erase below may take this entry out of the queue while its piece still has
    // to fly.
    Ref<AdornmentSnowMan> snowman = snowmen.front();
    // The root spreads the pieces evenly over the disc: a chance of 0.25 gives a radius of 0.3, so
    // a quarter of them start within half the full radius.
    float turn = chance.Range(0.0f, 360.0f), radius = 0.6f * std::sqrt(chance.Value());
    Object* piece = GamePoolManager::FxPool()->Spawn(snowFly, object->Position() + Vec3(Direction(turn) * radius));
    piece->SetLocalScale(i < 2 ? 1.5f : chance.Range(1.0f, 1.2f));
    Vec3 to = snowman->object->Position();
    piece->SetAngle(AngleOf(Vec2(to) - Vec2(piece->Position())) + 90);

    // Counted at the throw, not at the landing. A snowman that is full leaves the queue at once,
    // and the next piece already goes to the one behind him.
    snowman->snowCollected++;
    if (snowman->CheckFull()) {
      snowmen.erase(snowmen.begin());
      if (!snowmen.empty()) session->CollectPosition = snowmen.front()->object->Position();
    }
    // Held by the callback, so the action outlasts this function while the piece is in flight.
    auto flying = std::make_shared<SpecialAction>(SpecialAction::Begin());
    Tweens::Move(piece, to, chance.Range(0.5f, 0.7f))
        .SetTarget(session->object)
        .OnComplete(Do(session, [snowman, flying, piece = Ref<Object>(piece)] {
      if (snowman) LevelEvents::OnSubCollect(snowman);
      GamePoolManager::FxPool()->Despawn(piece);
    }));
  }
}
