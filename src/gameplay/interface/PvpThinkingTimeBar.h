// PvpThinkingTimeBar.h: how long a computer's player still thinks before its shot.
//
//   GamePoolManager::UI()->Spawn(bar, menu)->Get<PvpThinkingTimeBar>()->Init(place, 3);
#pragma once
#include "engine/scene/Component.h"

class Image;

class PvpThinkingTimeBar : public Component {
  FIELDS(PvpThinkingTimeBar)
  Ref<Image> imgProgress;

  void Init(Vec3 transformPosition, float waitingTime);
  Routine Show(float time);  // then it goes back to its pool
};
