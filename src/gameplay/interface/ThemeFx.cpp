// ThemeFx.cpp: chooses the special background of a level.
#include "gameplay/interface/ThemeFx.h"

#include "engine/render/SpriteRenderer.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

// Once a level has loaded, shows either the galaxy or the session's own background, with
// goldMiner1 added to the latter on maps of that style.
FIELDS_OF(ThemeFx, galaxy, goldMiner1)

void ThemeFx::OnEnable() { Listen(LevelEvents::OnLevelLoaded, &ThemeFx::OnLevelLoaded); }

void ThemeFx::OnLevelLoaded() {
  const RollixController* session = RollixController::I;
  const bool isGalaxy = session->hasShowBackgroundGalaxy;
  galaxy->SetActive(isGalaxy);
  session->background->SetEnabled(!isGalaxy);
  // The galaxy takes precedence, so a GoldMiner1 map with the galaxy flag set leaves goldMiner1
  // off.
  goldMiner1->SetActive(!isGalaxy && session->mapStyle == MapStyle::GoldMiner1);
}
