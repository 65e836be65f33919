// EventPopup.h: base of the popups of an event. Once the player has opened one, the home no longer presents the event as
// new. The popup also hears what happens to the event while it is open: the event may end, and if the phone was asleep,
// another window of it may have begun. (A window is one run of an event in the calendar.) Popups that sell packs have more
// in common: see shop/OfferPopup.h.
//
//   class PinatasPopup : public EventPopup {
//     eDynamicEventType eventType() const override;
//     void Init(const MenuParams& initParams) override;        // calls EventPopup::Init first
//     void OnEventChanged(bool isAvailable) override;          // shows that the event has ended, or has other tables
//
// When the popup hears of a change, the event's record and its tables are new already. If the event was taken out of the
// calendar, the popup closes by itself, unless there is a reward to claim.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/menus/BaseUIMenu.h"

class EventPopup : public BaseUIMenu {
  FIELDS(EventPopup)
  virtual eDynamicEventType eventType() const = 0;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;

 protected:
  // The same window goes on, but the event has become available, has ended, or has other tables.
  virtual void OnEventChanged(bool isAvailable) {}
  // Another window has begun. The popup then looks as if the player had just opened it, or closes if that window is not for
  // the player.
  virtual void OnNextWindow();
  // The window that the popup shows.
  const std::string& Window() const { return window; }

 private:
  void OnAvailableChanged(eDynamicEventType type, bool isAvailable);
  std::string window;
  bool wasAvailable = false;   // when the popup last heard of the event
  int initializedOpening = 0;  // the value of `timesOpened` at the last Init
};
