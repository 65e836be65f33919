// StarFlyPopup.h: stars that the player has earned fly to the counter of stars, which begins to count when the first one
// lands.
#pragma once
#include "menus/rewards/FlyPopup.h"

struct StarFlight {
  // If it is empty, the stars fly to the counter of the main menu, or where that isn't open to `targetTransform`.
  Ref<Object> targetTrans;
  int valStarFly = 8;        // how many stars are seen
  bool isHalfCurve = false;  // All stars swing to the right, instead of to both sides.
  Action<> onFirstStar = {}, onComplete = {};
  bool isForceDisableBg = false;
};

class StarFlyPopup : public FlyPopup {
  FIELDS(StarFlyPopup)
  static constexpr const char* identifier = "Popup/StarFlyPopup";
  Ref<Object> targetTransform;  // where stars land if there is no counter
  Ref<Object> vfxStarHit;       // an effect where a star lands

  static void Show(Vec3 startPos, const StarFlight& stars);
  // One star flies from each of these objects.
  static void Show(const std::vector<Ref<Object>>& listStartPos, const StarFlight& stars);
  static void HideAndForceStopAnimFly();

 private:
  static void Show(int count, const std::vector<Vec3>& starts, const StarFlight& stars);
};
