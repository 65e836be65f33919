// EventCollectItemIngame.h: a fish that rides on a ball. It is caught when its ball bursts in the chain.
#pragma once
#include "engine/scene/Component.h"

class EventCollectItemIngame : public Component {
  FIELDS(EventCollectItemIngame)
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnDestroyBall();
  bool isCaught = false;
};
