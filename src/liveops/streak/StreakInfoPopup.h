// StreakInfoPopup.h: explains the win streak that brings crowns: what they are for, and how long the event lasts.
#pragma once
#include "menus/eventbase/EventPopup.h"

class TimeBoardItem;

class StreakInfoPopup : public EventPopup {
  FIELDS(StreakInfoPopup)
  static const eDynamicEventType TYPE;
  static constexpr const char* identifier = "Popup/StreakInfoPopup";
  Ref<TimeBoardItem> timeBoard;
  eDynamicEventType eventType() const override { return TYPE; }

  // Two parameters, both an Action<>: one is called when the popup has closed, the other one in place of it after a tap on
  // "Got it".
  void Init(const MenuParams& initParams) override;
  void OnEventChanged(bool isAvailable) override;
  void HandleSafeChoice() override;
  void OnButtonGotItClick();

 private:
  Action<> callback, gotItCallBack;
};
