/*
 * Event scenery copies the active state of the level's background whenever a level is loaded or
 * cleared, so the background must be switched before these events are raised.
 */
#include "gameplay/interface/GameplayBackground.h"

#include "engine/render/SpriteRenderer.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(GameplayBackground, Optional(lstEventBG))

void GameplayBackground::OnEnable() {
  Listen(RollixController::OnLevelLoaded, &GameplayBackground::UpdateEventBG);
  Listen(RollixController::OnClearLevel, &GameplayBackground::UpdateEventBG);
}

void GameplayBackground::UpdateEventBG() {
  for (const Ref<Object>& scenery : lstEventBG) scenery->SetActive(RollixController::I->background->object->ActiveSelf());
}
