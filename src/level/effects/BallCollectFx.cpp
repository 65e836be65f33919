// BallCollectFx.cpp: pictures of collected balls fly to their counter, or pop up.
#include "level/effects/BallCollectFx.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Shows a collected ball as a picture and reports it to LevelEvents once the picture is done.
// BallCollectFx ends by its own tween, while BallCollectFx2 depends on its clip calling OnEnd.
// Both give their object back to the effect pool, so SetData has to set picture, place and size
// anew each time.
FIELDS_OF(BallCollectFx)
FIELDS_OF(BallCollectFx2, renderer, textAmount)
METHODS_OF(BallCollectFx2, OnEnd)

void BallCollectFx::SetData(BallStyle ballStyle, int clearType, Vec3 position, Vec3 scale, Action<> onComplete) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  LevelTargetInfo target;
  target.type = TargetType::Collect;
  target.subType = ballStyle;
  // `clearType` matters only for diamonds, where it picks the picture.
  const bool isDiamond = ballStyle == BallStyle::Diamonds;
  Get<SpriteRenderer>()->sprite = isDiamond ? config.spritesDiamondBalls.at(size_t(clearType)).sprites.at(0)
                                            : config.GetTargetIcon(target, false);
  object->SetPosition(position);
  object->SetLocalScale(scale);
  const Ref<Object>* counter = RollixController::CollectPosDict.Find(ballStyle);
  const bool hasCounter = counter && *counter;
  // Without a counter the picture stays where it is, but the tween still runs its second, so
  // `onComplete` is called all the same. Otherwise only x and y come from the counter, and the
  // picture keeps its own depth.
  const Vec2 end = hasCounter ? (*counter)->Position() : position;
  constexpr float SECONDS = 1;
  Tweens::Move(object, {end.x, end.y, position.z}, SECONDS).OnComplete(Do(this, [=, this] {
    GamePoolManager::FxPool()->Despawn(object);
    LevelEvents::OnCollect2(ballStyle);
    onComplete();
  }));
}

void BallCollectFx2::SetData(BallStyle ballStyle, int, Vec3 position, bool isBot) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  RollixController* session = RollixController::I;
  renderer->sprite = session->IsPvp() ? config.GetBallTargetCollectionInPvp(ballStyle) : config.GetBallTargetCollection(ballStyle);
  constexpr float SCALE_IN_MATCH = 0.5f, USUAL_SCALE = 0.28f;
  renderer->object->SetLocalScale(session->IsPvp() ? SCALE_IN_MATCH : USUAL_SCALE);
  object->SetPosition(position);
  flying = SpecialAction::Begin();
  textAmount->color = isBot ? config.botColor : config.normalColor;
}

void BallCollectFx2::OnEnd() {
  // Let go by hand, since the object goes back to a pool and this member may live on with it.
  flying = {};
  LevelEvents::OnCollect();
  GamePoolManager::FxPool()->Despawn(object);
}
