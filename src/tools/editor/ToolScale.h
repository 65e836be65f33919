// ToolScale.h: the designers' tools grow with their window, so that a screen with four times the pixels shows their letters as
// large as a usual one does. It stands on the canvas of a tool.
#pragma once
#include "engine/scene/Component.h"

class ToolScale : public Component {
  FIELDS(ToolScale)
  // How many units the tool needs. It never becomes smaller than its usual size: a window with fewer pixels cuts it off.
  Vec2 room = {1, 1080};
  void Awake() override { Fit(); }
  void Update() override { Fit(); }

 private:
  void Fit();
};
