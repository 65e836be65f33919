// EventPopup.h: base of the popups of one event. Whoever opens one, the player has seen the event, and the home doesn't present it as new
// any more. It also knows what may happen while it is open: the event ends, or the phone has slept and another window begins. Those that
// sell packs have more in common: shop/OfferPopup.h.
//
//   class PinatasPopup : public EventPopup {
//     eDynamicEventType eventType() const override;
//     void Init(const MenuParams& initParams) override;        // the base first
//     void OnEventChanged(bool isAvailable) override;          // it has ended, or goes on with other tables
//
// Both come as a whole: record, tables and this word of it change in one step. One whose line is taken out of the calendar closes
// by itself, unless there is something to claim.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/ui/BaseUIMenu.h"

class EventPopup : public BaseUIMenu {
  FIELDS(EventPopup)
  virtual eDynamicEventType eventType() const = 0;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;

 protected:
  virtual void OnEventChanged(bool isAvailable) {}
  // Another window has begun. The popup shows it as if the player had just opened it.
  virtual void OnNextWindow();
  const std::string& Window() const { return window; }  // that it shows

 private:
  void OnAvailableChanged(eDynamicEventType type, bool isAvailable);
  std::string window;
  bool wasPlayed = false;
  int opening = 0;  // that this is about
};
