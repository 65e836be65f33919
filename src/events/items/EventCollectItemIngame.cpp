#include "events/items/EventCollectItemIngame.h"

#include "engine/animation/Tween.h"
#include "events/items/EventCollectItemManager.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(EventCollectItemIngame)

void EventCollectItemIngame::OnEnable() { RollixController::OnDestroyBall.AddOnce(this, &EventCollectItemIngame::OnDestroyBall); }

// Its ball has gone another way, and is used again.
void EventCollectItemIngame::OnDisable() {
  RollixController::OnDestroyBall.Remove(this, &EventCollectItemIngame::OnDestroyBall);
  if (!isCaught) Destroy(object);
}

void EventCollectItemIngame::OnDestroyBall() {
  const auto* ball = GetInParents<BallController>();
  if (isCaught || !ball || ball->IndexOnPath >= 0) return;
  isCaught = true;
  EventCollectItemManager::I->AddCacheScore();
  CoreGameSoundExt::PlaySoundOne("GetSpecialBall");
  object->SetParent(nullptr);
  Tweens::MoveLocalY(object, object->LocalPosition().y + 0.9f, 0.7f).SetEase(eEase::OutQuad);
  Tweens::Scale(object, object->LocalScale().x * 1.6f, 0.35f).SetEase(eEase::OutBack);
  Tweens::Scale(object, 0, 0.25f).SetDelay(0.5f).SetEase(eEase::InBack).OnComplete(Do(this, [this] { Destroy(object); }));
}
