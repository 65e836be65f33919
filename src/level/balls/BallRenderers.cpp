// BallRenderers.cpp: finds the renderers of a ball, and changes them together.
#include "level/balls/BallRenderers.h"

#include "engine/render/Renderer.h"

// FindAll rebuilds two lists from the ball's tree, inactive parts included. All renderers take the
// mask, but order and sorting layer go only to those outside an enabled sorting group of the ball,
// since such a group is itself in the list and stands for its members. The setters work on these
// lists, so FindAll must run again whenever parts change.
void BallRenderers::FindAll(const Object& ball) {
  renders.clear();
  layered.clear();
  for (Renderer* renderer : ball.GetAllInChildren<Renderer>(true)) {
    renderer->maskInteraction = maskInteraction;  // Looks from the pool may still have that of another ball.
    renders.push_back(renderer);
    const auto* group = renderer->GetInParents<SortingGroup>();
    const bool isGrouped = group && group->Enabled() && group != renderer && group->object->IsChildOf(&ball);
    if (!isGrouped) layered.push_back(renderer);
  }
}

void BallRenderers::SetLayer(int layer) {
  // Refresh goes past this test, because new parts need the order even when the number is the
  // same.
  if (layer == currentLayer) return;
  currentLayer = layer;
  ShowInLayer(layer);
}

void BallRenderers::ShowInLayer(int layer) {
  for (const Ref<Renderer>& renderer : layered)
    if (renderer) renderer->sortingOrder = layer;
}

void BallRenderers::SetLayerName(std::string_view name) {
  for (const Ref<Renderer>& renderer : layered)
    if (renderer) renderer->SetSortingLayerName(name);
}

void BallRenderers::SetMaskInteraction(eMaskInteraction interaction) {
  if (maskInteraction == interaction) return;
  maskInteraction = interaction;
  for (const Ref<Renderer>& renderer : renders)
    if (renderer) renderer->maskInteraction = interaction;
}

// Touches no renderer. The next FindAll passes the cleared mask on.
void BallRenderers::ForgetMask() { maskInteraction = eMaskInteraction::None; }
