// EventCollectItemIngame.h: a fish that rides on a ball of the chain, for the big catch (EventCollectItemManager). The
// player catches it by bursting the ball.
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
