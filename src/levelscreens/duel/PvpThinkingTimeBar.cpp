// PvpThinkingTimeBar.cpp: the bar runs down.
#include "levelscreens/duel/PvpThinkingTimeBar.h"

#include "engine/ui/Graphic.h"
#include "framework/ui/StaysAt.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelStatus.h"

// Empties a bar at a place in the level over the given time, and then returns it to its pool.
FIELDS_OF(PvpThinkingTimeBar, imgProgress)

void PvpThinkingTimeBar::Init(Vec3 transformPosition, float waitingTime) {
  StaysAt::Set(object, transformPosition);
  StartRoutine(Show(waitingTime));
}

Routine PvpThinkingTimeBar::Show(float time) {
  float remainingSeconds = time;
  while (remainingSeconds > 0) {
    // While the level is stopped, the bar stands still.
    if (!LevelStatus::Now().IsStopped()) remainingSeconds -= CoreGameTime::deltaTime();
    // With 3 seconds, 1.5 remaining give 0.5. A time of 0 never gets here.
    imgProgress->fillAmount = remainingSeconds / time;
    co_await NextFrame();
  }
  GamePoolManager::UI()->Despawn(object);
}
