// AdditionalMovesStreakMain.h: the button of the streak that brings more shots. Crowns stand on the play button instead.
#pragma once
#include "gameplay/streak/AdditionalMovesStreakPopup.h"
#include "menus/widgets/PopupMain.h"

class AdditionalMovesStreakMain : public PopupMain<AdditionalMovesStreakPopup> {
  FIELDS(AdditionalMovesStreakMain)
  Ref<Label> textNumber;

  bool CanShow() const override;
  void UpdateUI() override;
};
