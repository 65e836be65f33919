// TNTBombTrigger.h: a flame that runs along a line and destroys the balls that it touches, except stones. Dynamite has one,
// and so has a drill (DrillObject).
#pragma once
#include "config/BoosterType.h"
#include "engine/scene/Component.h"
#include "engine/tweens/Tween.h"

class BallController;

class TNTBombTrigger : public Component {
  FIELDS(TNTBombTrigger)
  float radius = 0.3f;
  // The player's booster that has set off the flame; None if the computer has done that. The booster has helped as soon as the
  // flame destroys a ball.
  BoosterType setOffBy = BoosterType::TNT;

  bool HasStruck() const { return !touched.empty(); }  // The latest run has destroyed balls.
  // Starts a run, in units a second. The tween ends when the last point is reached. `isBot`: the computer gets the credit.
  Tween Run(std::vector<Vec3> points, float speed, bool isBot);
  void OnDisable() override;

 private:
  void Touch(bool isBot);
  std::vector<Ref<BallController>> touched;  // in this run: each ball is hit only once
};
