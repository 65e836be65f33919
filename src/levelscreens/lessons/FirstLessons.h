// FirstLessons.h: what the panels of the first two levels do beside their clips. They stand on the same object as the
// TutorialController, which tells them of each step.
#pragma once
#include "engine/scene/Component.h"
#include "levelscreens/effects/Lifted.h"

class BallController;

// Tutorial_LV1: an arrow points at the hole, which the balls must not reach.
class Tutorial_LV1 : public Component {
  FIELDS(Tutorial_LV1)
  Ref<Object> arrow;

  void Awake() override;
  void Start() override { PointAtHole(); }
  void OnDisable() override { hole.PutBack(); }

 private:
  void PointAtHole();
  void OnStepChanged();
  Lifted hole;  // drawn above the dark layer
};

// Tutorial_LV2: the player's first shot. A hand points at two balls, and a tap shoots there.
class Tutorial_LV2 : public Component {
  FIELDS(Tutorial_LV2)
  Ref<Object> hand;
  std::vector<Ref<BallController>> ballList;  // the two balls

  void Awake() override;
  void OnDisable() override { lifted.PutBack(); }

 private:
  void OnStepChanged();
  void ShowTarget();
  void Shoot();
  Lifted lifted;  // the balls and the gun, drawn above the dark layer
};
