// EventCollectItemIngame.cpp: catches the fish when its ball bursts.
#include "events/items/EventCollectItemIngame.h"

#include "engine/layouts/Layouts.h"
#include "events/items/EventCollectItemManager.h"
#include "level/balls/BallController.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "levelscreens/effects/PooledEffects.h"

FIELDS_OF(EventCollectItemIngame)

void EventCollectItemIngame::OnEnable() { Listen(LevelEvents::OnDestroyBall, &EventCollectItemIngame::OnDestroyBall); }

// The ball has left the level without bursting. The pool will use it again, and the fish must not ride on it then.
void EventCollectItemIngame::OnDisable() {
  if (!isCaught) Destroy(object);
}

void EventCollectItemIngame::OnDestroyBall() {
  const auto* ball = GetInParents<BallController>();
  const bool hasBallBurst = ball && ball->IndexOnPath < 0;
  if (isCaught || !hasBallBurst) return;
  isCaught = true;
  EventCollectItemManager::I->AddCacheScore();
  CoreGameSoundExt::PlaySoundOne("GetSpecialBall");
  GamePoolManager::SpawnFx(Layouts::Load("Prefabs/Effects/CaughtFish"), object->Position())
      ->Get<CollectItemEffect>()
      ->RunAnimationShow();
  Destroy(object);
}
