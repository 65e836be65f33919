// AdditionalMovesStreakMain.h: the button at home for the win streak that brings extra shots. (The play button shows the
// other kind of streak, the crowns.)
#pragma once
#include "liveops/streak/AdditionalMovesStreakPopup.h"
#include "menus/eventbase/PopupMain.h"

class AdditionalMovesStreakMain : public PopupMain<AdditionalMovesStreakPopup> {
  FIELDS(AdditionalMovesStreakMain)
  Ref<Label> textNumber;  // how many extra shots the next level has

  bool CanShow() const override;
  void UpdateUI() override;
};
