// StarFlyPopup.h: stars on their way to the star counter; the counter follows with the first one that lands.
#pragma once
#include "menus/popups/FlyPopup.h"

struct StarFlight {
  Ref<Object> targetTrans;  // none: the star of the main menu, or else the popup's own
  int valStarFly = 8;
  bool isHalfCurve = false;
  Action<> onFirstStar = {}, onComplete = {};
  bool isForceDisableBg = false;
};

class StarFlyPopup : public FlyPopup {
  FIELDS(StarFlyPopup)
  static constexpr const char* identifier = "Popup/StarFlyPopup";
  Ref<Object> targetTransform;  // where they land without a counter
  Ref<Object> vfxStarHit;

  static void Show(Vec3 startPos, const StarFlight& stars);
  // One from each.
  static void Show(const std::vector<Ref<Object>>& listStartPos, const StarFlight& stars);
  static void HideAndForceStopAnimFly();

 private:
  static void Show(int count, const std::vector<Vec3>& starts, const StarFlight& stars);
};
