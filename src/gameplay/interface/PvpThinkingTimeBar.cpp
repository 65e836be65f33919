/*
 * Empties a bar over a given time and then returns its object to the pool.
 */
#include "gameplay/interface/PvpThinkingTimeBar.h"

#include "engine/ui/Graphic.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/session/CoreGame.h"

FIELDS_OF(PvpThinkingTimeBar, imgProgress)

void PvpThinkingTimeBar::Init(Vec3 transformPosition, float waitingTime) {
  StaysAt::Set(object, transformPosition);
  StartRoutine(Show(waitingTime));
}

Routine PvpThinkingTimeBar::Show(float time) {
  for (float most = time; time > 0; co_await NextFrame()) {
    // CoreGameTime drives it. Of 3 seconds, 2.25 left fill the bar to 0.75. A time of 0 skips the
    // loop and despawns at once.
    time -= CoreGameTime::deltaTime();
    imgProgress->fillAmount = time / most;
  }
  GamePoolManager::UI()->Despawn(object);
}
