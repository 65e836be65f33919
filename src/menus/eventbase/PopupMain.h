// PopupMain.h: the home's button of an event or offer. A tap opens its popup, and the button shows how much time is left.
// `Popup` must have the constants TYPE, which names the event, and `identifier`.
//
//   class EventPinatasMain : public PopupMain<PinatasPopup> { FIELDS(EventPinatasMain) };     // UI/HomeButtons/Pinatas.xml
#pragma once
#include "framework/menus/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/eventbase/TimeBoardItem.h"

template <class Popup>
class PopupMain : public ButtonMainBase {
 public:
  eDynamicEventType eventType() const override { return Popup::TYPE; }
  void OnButtonClicked() override {
    ButtonMainBase::OnButtonClicked();
    BaseMenu::Show(Popup::identifier);
  }
  void UpdateUI() override {
    ButtonMainBase::UpdateUI();
    BaseDynamicEvent::Find(Popup::TYPE)->ShowTimeOn(*timeBoard);
  }
};
