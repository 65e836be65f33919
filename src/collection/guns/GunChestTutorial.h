// GunChestTutorial.h: shows a new player the first free gun chest, and after it the way home. It runs while the collection is open:
// AreaMenuCollection holds it, and tells it what the player does.
#pragma once
#include "engine/scene/Component.h"

class CollectionGunController;

class GunChestTutorial {
 public:
  // The player sees the page of guns. As soon as nothing covers it, and there is a free chest, a finger points at the chest.
  void Begin(CollectionGunController* guns);
  // The player has tapped the chest. If they look around here for a while then, the way home is shown.
  void OnChestClaimed();
  void End();
  // Call this in each frame. Returns true when the way home has been shown: then the tutorial is over.
  bool GuideHomeInTime();
  // The chest is open, and the player hasn't found the way home yet.
  bool IsGuidingHome() const { return guideToMainTime.has_value(); }

 private:
  RoutineHandle pointing;
  std::optional<float> guideToMainTime;
};
