// BelowIconPanel.h: a picture at the home's edge. It is hidden while buttons of the column at that side would cover it.
#pragma once
#include "engine/scene/Component.h"

class BelowIconPanel : public Component {
  FIELDS(BelowIconPanel)
  void LateUpdate() override;
};
