/*
 * Shows collected balls with two effects that go back to the effect pool when they end.
 * BallCollectFx is ended by its own tween, which then reports the ball and calls the caller back.
 * BallCollectFx2 ends when OnEnd is called, and holds a SpecialAction from SetData until then.
 */
#include "gameplay/balls/BallCollectFx.h"

#include "engine/animation/Tween.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextRenderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(BallCollectFx)
FIELDS_OF(BallCollectFx2, renderer, textAmount)
METHODS_OF(BallCollectFx2, OnEnd)

void BallCollectFx::SetData(BallStyle ballStyle, int clearType, Vec3 position, Vec3 scale, Action<> onComplete) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  LevelTargetInfo target;
  target.type = TargetType::Collect;
  target.subType = ballStyle;
  // Only diamonds use clearType. It must be a valid index there, since at() throws otherwise.
  Get<SpriteRenderer>()->sprite = ballStyle == BallStyle::Diamonds ? config.spritesDiamondBalls.at(size_t(clearType)).sprites.at(0)
                                                                   : config.GetTargetIcon(target, false);
  object->SetPosition(position);
  object->SetLocalScale(scale);
  const Ref<Object>* counter = RollixController::CollectPosDict.Find(ballStyle);
  // Without a counter the target is the starting place: the picture stands still, but the tween
  // still runs and `onComplete` still follows. The depth stays that of `position` in both cases.
  Vec3 to = counter && *counter ? Vec3(Vec2((*counter)->Position())) : position;
  Tweens::Move(object, {to.x, to.y, position.z}, 1).OnComplete(Do(this, [=, this] {
    GamePoolManager::FxPool()->Despawn(object);
    LevelEvents::OnCollect2(ballStyle);
    onComplete();
  }));
}

void BallCollectFx2::SetData(BallStyle ballStyle, int, Vec3 position, bool isBot) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  RollixController* session = RollixController::I;
  renderer->sprite = session->IsPvp() ? config.GetBallTargetCollectionInPvp(ballStyle) : config.GetBallTargetCollection(ballStyle);
  renderer->object->SetLocalScale(session->IsPvp() ? 0.5f : 0.28f);
  object->SetPosition(position);
  flying = SpecialAction::Begin();
  textAmount->color = isBot ? config.botColor : config.normalColor;
}

void BallCollectFx2::OnEnd() {
  // Gives up the held action before the event goes out and the object returns to the pool.
  flying = {};
  LevelEvents::OnCollect();
  GamePoolManager::FxPool()->Despawn(object);
}
