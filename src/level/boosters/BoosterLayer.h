// BoosterLayer.h: while the player aims a booster, the level is darkened. This component draws the booster's object above
// the dark layer and the buttons, until the booster is used or a popup opens. The object needs a SortingGroup.
#pragma once
#include "config/BoosterType.h"
#include "engine/scene/Component.h"

class BoosterLayer : public Component {
  FIELDS(BoosterLayer)
  bool isBot = false;  // In a match: the object belongs to a booster of the computer.

  void OnEnable() override;
  void Update() override;

 private:
  void OnActiveBooster(BoosterType, bool bySide);
  void OnProcessBooster(BoosterType, bool bySide);
  void SetLayer(std::string_view layer);
};
