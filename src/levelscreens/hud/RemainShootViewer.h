// RemainShootViewer.h: makes the text on its object show how many shots the player has left.
#pragma once
#include "engine/scene/Component.h"

class RemainShootViewer : public Component {
  FIELDS(RemainShootViewer)
  Color normalTextColor, dangerTextColor = Color::Hex(0xff6a5a);  // The second one is for the last five shots.
  void OnRemainShootChanged();
  void OnEnable() override;
};
