// FPSDisplay.h: shows over the game how long a frame takes, as an average of the last frames.
#pragma once
#include "engine/scene/Component.h"

class Label;

class FPSDisplay : public Component {
  FIELDS(FPSDisplay)
  static constexpr int Size = 80;  // The letters are 2 / Size of the screen's height.
  Ref<Label> label;
  std::string format = "{0:0.0} ms ({1:0.} fps)";
  void Start() override;
  void Update() override;

 private:
  float deltaTime = 0;  // Seconds of a frame on average.
};
