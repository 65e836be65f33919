// PreserveStreakMultiplierPopup.h: a video keeps a row of wins that a lost level has ended. So far only the arena's.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/ui/BaseUIMenu.h"

class StreakNodeUIController;

class PreserveStreakMultiplierPopup : public BaseUIMenu {
  FIELDS(PreserveStreakMultiplierPopup)
  static constexpr const char* identifier = "Popup/ScoreMultiplierPopup";
  Ref<StreakNodeUIController> streakNodeController;

  // The kind of event, and what is called when the row stays, and when it is lost. Of another kind it is lost at once.
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;
  void OnPreserveClicked();

 private:
  void CloseWhenOver();
  Action<> succeedCallback, failedCallback;
};
