// EIngameTab.h: a tab of the panel beside a running level. It shows the viewer of the same place in its panel's list.
#pragma once
#include "engine/scene/Component.h"

class Graphic;

class EIngameTab : public Component {
  FIELDS(EIngameTab)
  Ref<Graphic> background;
  Color normalColor, activeColor;
  void SetNormal();
  void SetActive();
};
