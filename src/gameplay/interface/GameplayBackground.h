// GameplayBackground.h: what events would change about the scenery of a level.
#pragma once
#include "framework/core/Singleton.h"

class GameplayBackground : public SingletonMono<GameplayBackground> {
  FIELDS(GameplayBackground)
  std::vector<Ref<Object>> lstEventBG;

  void UpdateEventBG() {}
};
