// BoosterBombProgressController.cpp: shows how full the counter of bombs is, and uses a full one.
#include "levelscreens/hud/BoosterBombProgressController.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "level/boosters/LevelBoosters.h"
#include "level/session/LevelEvents.h"
#include "levelscreens/hud/IngameMenu_BoosterButtonObj.h"

FIELDS_OF(BoosterBombProgressController, progress, fillAnimation)

void BoosterBombProgressController::OnEnable() {
  booster = Get<IngameMenu_BoosterButtonObj>();
  Listen(LevelEvents::OnBombActivationCounterChanged, &BoosterBombProgressController::OnBombActivationCounterChanged);
  Listen(LevelEvents::OnLevelLoaded, &BoosterBombProgressController::OnLevelLoaded);
  isFilled = false;
  OnLevelLoaded();
}

void BoosterBombProgressController::OnDisable() { Tweens::Kill(progress.Get()); }

void BoosterBombProgressController::OnLevelLoaded() { OnBombActivationCounterChanged(0); }

void BoosterBombProgressController::OnBombActivationCounterChanged(float part) {
  constexpr float SECONDS_TO_FILL = 0.2f;
  Tweens::Kill(progress.Get());
  const bool isFull = part >= 1;
  if (isFilled != isFull) fillAnimation->Play(isFull ? "BoosterBomb_Active" : "BoosterBomb_Default");
  isFilled = isFull;
  booster->SetCharged(isFull);
  if (part <= 0) {
    progress->fillAmount = 0;
    return;
  }
  Tweens::Fill(progress, part, SECONDS_TO_FILL).OnComplete(Do(this, [this] {
    load.Stop();
    if (isFilled) load = StartRoutine(CRLoad());
  }));
}

// Waits until the gun can take the bomb: not while the player aims the hammer or dynamite. If the last shot of a level has
// filled the button, the bomb comes when the player has bought a chance to go on.
Routine BoosterBombProgressController::CRLoad() {
  co_await Until([] { return LevelBoosters::I->Accepts(BoosterType::ColorBomb) && !LevelBoosters::IsAiming(); });
  if (isFilled) booster->OnClick();
}
