// BoosterLayer.cpp: moves a booster's object between the layers "Over" and "Default".
#include "level/boosters/BoosterLayer.h"

#include "engine/render/Renderer.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"

// Switches the sorting layer of its object as boosters are aimed and used, and listens only to
// events of its own side.
FIELDS_OF(BoosterLayer, isBot)

void BoosterLayer::OnEnable() {
  Listen(LevelEvents::OnActiveBooster, &BoosterLayer::OnActiveBooster);
  Listen(LevelEvents::OnProcessBooster, &BoosterLayer::OnProcessBooster);
  SetLayer("Over");
}

void BoosterLayer::Update() {
  // Checked each frame, so that an open popup isn't covered by the booster. Closing it doesn't
  // bring the object back above; the next OnActiveBooster does.
  if (LevelStatus::IsCovered()) SetLayer("Default");
}

void BoosterLayer::OnActiveBooster(BoosterType, bool bySide) {
  if (bySide == isBot) SetLayer("Over");
}
void BoosterLayer::OnProcessBooster(BoosterType, bool bySide) {
  if (bySide == isBot) SetLayer("Default");
}

void BoosterLayer::SetLayer(std::string_view layer) {
  // Without a SortingGroup nothing happens.
  if (auto* group = Get<SortingGroup>()) group->SetSortingLayerName(layer);
}
