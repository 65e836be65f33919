/*
 * Init records which window the popup shows and whether its event was available, and
 * OnAvailableChanged compares each later change with that record. The popup then closes, hands the
 * change to OnEventChanged, or starts over through OnNextWindow. Changes to other events, or
 * during closing, are ignored.
 */
#include "menus/eventbase/EventPopup.h"

#include "framework/menus/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"

FIELDS_OF(EventPopup)

static std::string WindowOf(eDynamicEventType type) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  return event ? event->CurrentEventId() : "";
}

static bool IsEventAvailable(eDynamicEventType type) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  return event && event->IsAvailable();
}

void EventPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  window = WindowOf(eventType());
  wasAvailable = IsEventAvailable(eventType());
  initializedOpening = timesOpened;
  if (BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType())) event->SetHasShownNotify(true);
}

void EventPopup::OnEnable() { Listen(BaseDynamicEvent::OnAvailableChanged, &EventPopup::OnAvailableChanged); }

void EventPopup::OnAvailableChanged(eDynamicEventType type, bool isAvailable) {
  if (type != eventType() || IsClosing()) return;
  // Opening the popup may itself begin the event. Init, which is still to come, then shows the new state.
  const bool isJustOpening = initializedOpening != timesOpened;
  if (isJustOpening) return;

  const BaseDynamicEvent& event = *BaseDynamicEvent::Find(type);
  // Needs the old `wasAvailable`, so it comes before the update below: an event that was
  // unavailable already doesn't close the popup when it is taken off.
  const bool isTakenOff = wasAvailable && event.IsTakenOff() && event.GetClaimableRewardCount() == 0;
  wasAvailable = isAvailable;
  if (isTakenOff) BaseMenu::Hide(UIIdentifier);
  else if (window == WindowOf(type)) OnEventChanged(isAvailable);
  else OnNextWindow();
}

void EventPopup::OnNextWindow() {
  // Init records the new window, so later changes are compared with that one.
  if (IsEventAvailable(eventType())) Init(openedWith);
  else BaseMenu::Hide(UIIdentifier);
}
