/*
 * Keeps a renderer on the world's draw list while it is switched on, unless a canvas draws it.
 */
#include "engine/render/Renderer.h"

#include "engine/render/DrawList.h"
#include "engine/render/Material.h"

ENUM_NAMES(eSortingLayer)
ENUM_NAMES(eMaskInteraction)
FIELDS_OF(Renderer, sortingLayer, sortingOrder, maskInteraction, color, material)
FIELDS_OF(SortingGroup)

void Renderer::OnEnable() {
  if (DrawnByWorld()) DrawList::OfWorld().Add(this);
}
void Renderer::OnDisable() { DrawList::OfWorld().Remove(this); }

void Renderer::DrawIn(Color shown) {
  const Color own = color;
  color = shown;
  // Guarded holds back errors from Draw, so the next line still restores the renderer's own color.
  Guarded("drawing", [this] { Draw(); });
  color = own;
}

void Renderer::SetSortingLayerName(std::string_view name) {
  if (auto layer = Parse<eSortingLayer>(name)) sortingLayer = *layer;
}

void SortingGroup::Draw() { DrawList::OfWorld().DrawMembers(*this); }
