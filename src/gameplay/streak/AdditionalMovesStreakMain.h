// AdditionalMovesStreakMain.h: the button of the streak that brings more shots. Crowns stand on the play button instead.
#pragma once
#include "menus/widgets/ButtonMainBase.h"

class AdditionalMovesStreakMain : public ButtonMainBase {
  FIELDS(AdditionalMovesStreakMain)
  Ref<class Label> textNumber;

  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
