// PathLayers.h: while the player aims a booster, a dark layer covers the level. What the booster can hit is drawn over that
// layer. This component stands beside a PathController, and does so for its path. For dynamite it also lays the fuse there.
#pragma once
#include "engine/scene/Component.h"

class PathController;
enum class BoosterType : int;

class PathLayers : public Component {
  FIELDS(PathLayers)
  void OnEnable() override;

 private:
  void UpdateLayer(bool isOver, bool isBot);
  void UpdateGateLayer(std::string_view layer, bool isBot);
  void OnActiveBooster(BoosterType booster, bool isBot);
  void OnCancelBooster(BoosterType booster);
  void OnHideBlackLayer(bool isBot);

  PathController* path = nullptr;
};
