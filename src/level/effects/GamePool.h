// GamePool.h: the pools of floating texts and short effects.
#pragma once
#include "engine/scene/Pool.h"

class GamePool : public Component {
  FIELDS(GamePool)
  static inline Ref<Pool> pool, scorePool, emptyNotificationPool, effectPool;

  void Awake() override;
};
