// StreakInfoPopup.h: what crowns are for, and how long they count.
#pragma once
#include "menus/widgets/EventPopup.h"

class TimeBoardItem;

class StreakInfoPopup : public EventPopup {
  FIELDS(StreakInfoPopup)
  static const eDynamicEventType TYPE;
  static constexpr const char* identifier = "Popup/StreakInfoPopup";
  Ref<TimeBoardItem> timeBoard;
  eDynamicEventType eventType() const override { return TYPE; }

  // An action for its end, and one for "Got it", if that leads on to something else.
  void Init(const MenuParams& initParams) override;
  void OnEventChanged(bool isAvailable) override;
  void HandleSafeChoice() override;
  void OnButtonGotItClick();

 private:
  Action<> callback, gotItCallBack;
};
