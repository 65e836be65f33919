// ThemeFx.h: two special backgrounds of levels: the galaxy of a space quest, and gold dust on levels with a miner.
// (LevelEffects adds what moves in the usual backgrounds.)
#pragma once
#include "engine/scene/Component.h"

class ThemeFx : public Component {
  FIELDS(ThemeFx)
  Ref<Object> galaxy, goldMiner1;

  void OnLevelLoaded();
  void OnEnable() override;
};
