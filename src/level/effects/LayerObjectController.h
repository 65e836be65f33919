// LayerObjectController.h: moves an object, with all that is below it, to another sorting layer. Gates have it, since a
// booster draws them over its dark layer.
#pragma once
#include "engine/scene/Component.h"

class LayerObjectController : public Component {
  FIELDS(LayerObjectController)
  void SetLayer(std::string_view layerName);
};
