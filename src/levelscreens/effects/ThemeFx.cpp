// ThemeFx.cpp: chooses the special background of a level.
#include "levelscreens/effects/ThemeFx.h"

#include "engine/render/SpriteRenderer.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Each loaded level sets the backgrounds anew, so none stays on from the level before. The galaxy
// replaces the usual background and rules out the gold dust, which only lies over the usual one.
FIELDS_OF(ThemeFx, galaxy, goldMiner1)

void ThemeFx::OnEnable() { Listen(LevelEvents::OnLevelLoaded, &ThemeFx::OnLevelLoaded); }

void ThemeFx::OnLevelLoaded() {
  const RollixController* session = RollixController::I;
  const bool isGalaxy = session->hasShowBackgroundGalaxy;
  galaxy->SetActive(isGalaxy);
  session->background->SetEnabled(!isGalaxy);
  goldMiner1->SetActive(!isGalaxy && session->mapStyle == MapStyle::GoldMiner1);
}
