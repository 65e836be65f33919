// EventIconNotify.h: the mark on an event's button at home. A large sign calls the player while there are rewards to claim.
// A small dot is lit while the event is on and the player hasn't looked at it yet.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/ui/BaseUIComp.h"

class EventIconNotify : public BaseUIComp {
  FIELDS(EventIconNotify)
  Ref<Object> Icon, ImgMark, Amount;
  Ref<Object> giftMark;  // The large sign. It covers ImgMark, the dot.
  eDynamicEventType eventType{};
  bool isForceHide = false;  // Hides Icon for good. The dot and the sign work as usual.

  void UpdateIcon();
  void UpdateIcon(bool isShown);  // `isShown`: the player has looked at the event.
  // For features without an event: shows that something can be taken or done here.
  void Light(bool lit);
  // Notes that the player looks at the event now.
  void UpdateManagerNotifyStatus();

  void OnEnable() override;

 private:
  void OnNotifyStatusChanged(eDynamicEventType kind, bool isShown);
  void Show(bool lit, bool isGift);
};
