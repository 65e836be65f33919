// LevelEffects.h: what a level shows without being told by its rules: a chain that takes in a ball, the joy of a win, the
// chain that is lost. It only listens.
#pragma once
#include "engine/scene/Component.h"

class BallController;
class PathController;

class LevelEffects : public Component {
  FIELDS(LevelEffects)
  Ref<Object> insertFx;            // where a ball enters the chain
  Ref<Object> winFx, raysFx;       // confetti over the screen; rays behind the gun
  Ref<Object> swallowFx;           // at the hole
  float rushStart = 3, rushGain = 26;  // of a lost chain: units a second, and what it gains each second

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  void OnInserted(BallController* ball);
  void OnPreWin();
  void OnLose();
  void OnClearLevel() { lost.clear(); }
  void Rush(PathController* path, float step);
  std::vector<Ref<PathController>> lost;  // whose chains run into the hole
  float rushSpeed = 0, sinceSwallow = 0;
};

// BallTint: gives particles the colour of the ball that they hang on.
class BallTint : public Component {
  FIELDS(BallTint)
  float alpha = 1;
  void OnEnable() override;
};
