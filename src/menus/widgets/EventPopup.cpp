/*
 * Remembers at Init which window of the event the popup shows and whether the event was available.
 * When that event's availability changes, OnAvailableChanged compares the new state with this and
 * closes the popup, passes the change to OnEventChanged, or moves on to OnNextWindow.
 */
#include "menus/widgets/EventPopup.h"

#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"

FIELDS_OF(EventPopup)

static std::string WindowOf(eDynamicEventType type) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  return event ? event->CurrentEventId() : "";
}

static bool IsPlayed(eDynamicEventType type) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  return event && event->IsAvailable();
}

void EventPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  window = WindowOf(eventType());
  wasPlayed = IsPlayed(eventType());
  opening = timesOpened;
  if (BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType())) event->SetHasShownNotify(true);
}

void EventPopup::OnEnable() { Listen(BaseDynamicEvent::OnAvailableChanged, &EventPopup::OnAvailableChanged); }

void EventPopup::OnAvailableChanged(eDynamicEventType type, bool isAvailable) {
  if (type != eventType() || IsClosing()) return;
  if (opening != timesOpened) return;  // it is just being opened, which may begin something
  const BaseDynamicEvent& event = *BaseDynamicEvent::Find(type);
  // The exchange stands first, so `wasPlayed` is brought up to date even when the later conditions
  // fail.
  bool isPaused = std::exchange(wasPlayed, isAvailable) && event.IsTakenOff() && event.GetClaimableRewardCount() == 0;
  if (isPaused) BaseMenu::Hide(UIIdentifier);
  else if (window == WindowOf(type)) OnEventChanged(isAvailable);
  else OnNextWindow();
}

void EventPopup::OnNextWindow() {
  // Init is virtual, so the derived popup is filled anew too, and `window` takes the new id.
  if (BaseDynamicEvent::Find(eventType())->IsAvailable()) Init(openedWith);
  else BaseMenu::Hide(UIIdentifier);  // it can't begin
}
