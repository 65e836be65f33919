// ThemeFx.h: what changes a level's whole place for a while: gold dust around a miner, and the galaxy of a space quest. What
// moves in each world, see LevelEffects.
#pragma once
#include "engine/scene/Component.h"

class ThemeFx : public Component {
  FIELDS(ThemeFx)
  Ref<Object> galaxy, goldMiner1;

  void OnLevelLoaded();
  void OnEnable() override;
};
