// StreakInfoPopup.h: what crowns are for.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class StreakInfoPopup : public BaseUIMenu {
  FIELDS(StreakInfoPopup)
  static constexpr const char* identifier = "Popup/StreakInfoPopup";

  // An action for its end, and one for "Got it", if that leads on to something else.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnButtonGotItClick();

 private:
  Action<> callback, gotItCallBack;
};
