// RemainShootViewer.h: a text that tells how many shots are left.
#pragma once
#include "engine/scene/Component.h"

class RemainShootViewer : public Component {
  FIELDS(RemainShootViewer)
  Color normalTextColor, dangerTextColor = Color::Hex(0xff6a5a);  // the last five
  void OnRemainShootChanged();
  void OnEnable() override;
};
