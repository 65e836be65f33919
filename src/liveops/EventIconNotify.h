// EventIconNotify.h: the badge of an event's button. It is lit while there are rewards to claim, and while the event is on and
// the player has not looked at it yet; the first is a sign that calls him, the second a quiet dot.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/ui/BaseUIComp.h"

class EventIconNotify : public BaseUIComp {
  FIELDS(EventIconNotify)
  Ref<Object> Icon, ImgMark, Amount;
  Ref<Object> giftMark;  // over ImgMark while something can be taken
  eDynamicEventType eventType{};
  bool isForceHide = false;  // only the mark follows

  void UpdateIcon();
  void UpdateIcon(bool isShown);
  // For features without an event: something can be taken or done here.
  void Light(bool lit);
  // The player looks at it now.
  void UpdateManagerNotifyStatus();

  void OnEnable() override;

 private:
  void OnNotifyStatusChanged(eDynamicEventType kind, bool isShown);
  void Show(bool lit, bool isGift);
};
