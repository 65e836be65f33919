// BoosterLayer.h: lifts a booster's object above the darkened level and its buttons while it is chosen and aimed, until it sets to
// work or a popup opens. The object needs a SortingGroup.
#pragma once
#include "config/BoosterType.h"
#include "engine/scene/Component.h"

class BoosterLayer : public Component {
  FIELDS(BoosterLayer)
  bool isBot = false;  // the side whose boosters it follows

  void OnEnable() override;
  void Update() override;

 private:
  void OnActiveBooster(BoosterType, bool bySide);
  void OnProcessBooster(BoosterType, bool bySide);
  void SetLayer(std::string_view layer);
};
