#include "menus/widgets/EventPopup.h"

#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"

FIELDS_OF(EventPopup)

static std::string WindowOf(eDynamicEventType type) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  return event ? event->CurrentEventId() : "";
}

void EventPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  window = WindowOf(eventType());
}

void EventPopup::OnEnable() { Listen(BaseDynamicEvent::OnAvailableChanged, &EventPopup::OnAvailableChanged); }

void EventPopup::OnAvailableChanged(eDynamicEventType type, bool isAvailable) {
  if (type != eventType() || IsClosing()) return;
  if (window == WindowOf(type)) OnEventChanged(isAvailable);
  else OnNextWindow();
}

void EventPopup::OnNextWindow() {
  if (BaseDynamicEvent::Find(eventType())->IsAvailable()) Init(openedWith);
  else BaseMenu::Hide(UIIdentifier);  // it can't begin
}
