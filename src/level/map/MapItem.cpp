// MapItem.cpp: places a thing on the map, and hides it where it would stick out.
#include "level/map/MapItem.h"

#include "engine/render/SpriteRenderer.h"
#include "level/session/RollixController.h"

FIELDS_OF(MapItem)

void MapItem::SetData(int index) {
  configIndex = index;
  const MapItemConfig& config = RollixController::I->levelConfig->mapItems.at(size_t(index));
  Get<SpriteRenderer>()->sprite = RollixController::I->GetMapItemSprite(config.spriteName);
  object->SetPosition(config.p);
  object->SetLocalScale(config.s);
  object->SetLocalAngles(config.a);
  SetOrderInLayer(config.l);
  Fit();
}

// Some items only fill the ground that tall phones see above and below. On other phones they would stick out from behind the
// bars there, so they are hidden. A designer who edits the map sees all of them.
void MapItem::Fit() {
  constexpr float ALWAYS_SEEN = 3.7f, BAR_HEIGHT = 1.3f;
  const RollixController* session = RollixController::I;
  const float farthestSeen = std::max(ALWAYS_SEEN, session->screen.FittedSize() - BAR_HEIGHT);
  Get<SpriteRenderer>()->SetEnabled(session->isPreview || std::abs(object->Position().y) <= farthestSeen);
}

void MapItem::SetOrderInLayer(int layer) {
  constexpr int HIGHEST_OF_GROUND = -13;  // Items in this order and below belong to the ground, and guns stand on them.
  const bool isGround = layer <= HIGHEST_OF_GROUND;
  auto* renderer = Get<SpriteRenderer>();
  renderer->sortingLayer = isGround ? eSortingLayer::Background : eSortingLayer::Default;
  renderer->sortingOrder = isGround ? 1 : layer;
}
