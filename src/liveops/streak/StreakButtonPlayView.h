// StreakButtonPlayView.h: the powers for the player's crowns, on the play button at home.
#pragma once
#include "framework/ui/BaseUIComp.h"

class StreakButtonPlayView : public BaseUIComp {
  FIELDS(StreakButtonPlayView)
  Ref<Object> content, colorBallObject, boomerangObject, rocketBallObject;

  void UpdateUI(int count);  // Hidden without crowns.
};
