// IngameDebugConsole.h: shows the newest lines of the log over the game. Developers can switch it on.
#pragma once
#include "engine/scene/Component.h"

class Label;

class IngameDebugConsole : public Component {
  FIELDS(IngameDebugConsole)
  Ref<Label> text;
  int lines = 24;

  void Update() override;
};
