// PreserveStreakMultiplierPopup.h: offers to save a row of wins that a lost level has ended, for a video. Only the archery arena
// uses it.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/menus/BaseUIMenu.h"

class StreakNodeUIController;

class PreserveStreakMultiplierPopup : public BaseUIMenu {
  FIELDS(PreserveStreakMultiplierPopup)
  static constexpr const char* identifier = "Popup/ScoreMultiplierPopup";
  Ref<StreakNodeUIController> streakNodeController;

  // Three parameters: the kind of the event, and an Action<> each for when the row is saved and when it is lost. For any kind
  // but the archery arena the row is lost at once.
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;
  void OnPreserveClicked();

 private:
  void CloseWhenOver();
  Action<> succeedCallback, failedCallback;
};
