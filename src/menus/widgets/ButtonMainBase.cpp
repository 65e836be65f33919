#include "menus/widgets/ButtonMainBase.h"

#include "framework/ui/BaseButton.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventIconNotify.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(ButtonMainBase, button, Optional(timeBoard), Optional(iconNotify))

void ButtonMainBase::Awake() { button->AddListener(Do(this, [this] { OnButtonClicked(); }), true); }

// What the player has won stays within his reach when the event is over.
bool ButtonMainBase::CanShow() const {
  BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType());
  return event && (event->IsShowInMain() || (event->GetClaimableRewardCount() > 0 && event->EventStatus() == eEventStatus::Running));
}

void ButtonMainBase::OnButtonClicked() {
  if (iconNotify) iconNotify->UpdateManagerNotifyStatus();
}

void ButtonMainBase::UpdateUI() {
  if (iconNotify) iconNotify->UpdateIcon();
}
