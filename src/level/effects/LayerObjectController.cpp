// LayerObjectController.cpp: an object with a sorting group moves as a whole, any other part by part.
#include "level/effects/LayerObjectController.h"

#include "engine/render/Renderer.h"

FIELDS_OF(LayerObjectController)

void LayerObjectController::SetLayer(std::string_view layerName) {
  if (SortingGroup* group = Get<SortingGroup>()) {
    group->SetSortingLayerName(layerName);
    return;
  }
  for (Renderer* renderer : object->GetAllInChildren<Renderer>(true)) renderer->SetSortingLayerName(layerName);
}
