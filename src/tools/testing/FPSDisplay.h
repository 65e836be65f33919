// FPSDisplay.h: how long a frame takes, smoothed, over the game.
#pragma once
#include "engine/scene/Component.h"

class Label;

class FPSDisplay : public Component {
  FIELDS(FPSDisplay)
  static constexpr int Size = 80;  // part of the screen's height, twice, that a line takes
  Ref<Label> label;
  std::string format = "{0:0.0} ms ({1:0.} fps)";
  void Start() override;
  void Update() override;

 private:
  float deltaTime = 0;
};
