// GameplayBackground.h: things that events add to the background of levels. They are switched off while the player is at
// home.
#pragma once
#include "framework/core/Singleton.h"

class GameplayBackground : public SingletonMono<GameplayBackground> {
  FIELDS(GameplayBackground)
  std::vector<Ref<Object>> lstEventBG;  // these things

  void OnEnable() override;
  void UpdateEventBG();
};
