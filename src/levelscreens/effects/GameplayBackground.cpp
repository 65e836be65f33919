// GameplayBackground.cpp: shows the scenery of events together with a level's background.
#include "levelscreens/effects/GameplayBackground.h"

#include "engine/render/SpriteRenderer.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Switches the scenery of events on or off to match the level background's object, whose active
// state is read anew whenever a level has been loaded or is cleared.
FIELDS_OF(GameplayBackground, Optional(lstEventBG))

void GameplayBackground::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &GameplayBackground::UpdateEventBG);
  Listen(LevelEvents::OnClearLevel, &GameplayBackground::UpdateEventBG);
}

void GameplayBackground::UpdateEventBG() {
  const bool isLevelShown = RollixController::I->background->object->ActiveSelf();
  for (const Ref<Object>& scenery : lstEventBG) scenery->SetActive(isLevelShown);
}
