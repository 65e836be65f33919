#include "engine/render/Renderer.h"

#include "engine/render/DrawList.h"
#include "engine/render/Material.h"

ENUM_NAMES(eSortingLayer)
ENUM_NAMES(eMaskInteraction)
FIELDS_OF(Renderer, sortingLayer, sortingOrder, maskInteraction, color, material)
FIELDS_OF(SortingGroup)

void Renderer::OnEnable() {
  if (DrawnByWorld()) DrawList::Add(this);
}
void Renderer::OnDisable() { DrawList::Remove(this); }

void Renderer::SetSortingLayerName(std::string_view name) {
  if (auto layer = Parse<eSortingLayer>(name)) sortingLayer = *layer;
}

void SortingGroup::Draw() { DrawList::DrawMembers(*this); }
