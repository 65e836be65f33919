// PvpThinkingTimeBar.h: a bar at the computer's gun in a match. It runs down until the computer's next shot.
//
//   GamePoolManager::UI()->Spawn(bar, menu)->Get<PvpThinkingTimeBar>()->Init(place, 3);
#pragma once
#include "engine/scene/Component.h"

class Image;

class PvpThinkingTimeBar : public Component {
  FIELDS(PvpThinkingTimeBar)
  Ref<Image> imgProgress;

  void Init(Vec3 transformPosition, float waitingTime);  // a place in the level, and seconds
  Routine Show(float time);  // runs down, and gives the bar back to its pool
};
