// Lifted.cpp: changes the layers of renderers, and gives them back.
#include "levelscreens/effects/Lifted.h"

void Lifted::Lift(const Object* part) {
  for (Renderer* renderer : part->GetAllInChildren<Renderer>(true)) {
    renderers.emplace_back(renderer, renderer->sortingLayer);
    renderer->sortingLayer = eSortingLayer::Over;
  }
}

void Lifted::PutBack() {
  for (auto& [renderer, layer] : renderers)
    if (renderer) renderer->sortingLayer = layer;
  renderers.clear();
}
