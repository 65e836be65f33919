// GameplayBackground.h: what events add to the scenery of levels. It is there only while a level is: nobody sees it behind the
// home.
#pragma once
#include "framework/core/Singleton.h"

class GameplayBackground : public SingletonMono<GameplayBackground> {
  FIELDS(GameplayBackground)
  std::vector<Ref<Object>> lstEventBG;

  void OnEnable() override;
  void UpdateEventBG();
};
