// EventIconNotify.cpp: shows the mark on an event's button.
#include "liveops/EventIconNotify.h"

#include "liveops/BaseDynamicEvent.h"

// Works out from the manager of `eventType` which marks its button shows, or takes the caller's
// word in Light; both ways end in Show, which switches the objects. UpdateManagerNotifyStatus
// stores that the player has seen the event, and OnNotifyStatusChanged, connected in OnEnable,
// redraws the marks when that status changes. Without a manager, UpdateIcon turns them off.
FIELDS_OF(EventIconNotify, Optional(Icon), Optional(ImgMark), Optional(Amount), Optional(giftMark), eventType, isForceHide)

void EventIconNotify::UpdateIcon(bool isShown) {
  const BaseDynamicEvent* manager = BaseDynamicEvent::Find(eventType);
  // Rewards light the sign even when the event is no longer available or was looked at already;
  // only isNew asks for that.
  const bool isGift = manager && manager->GetClaimableRewardCount() > 0;
  const bool isNew = manager && manager->IsAvailable() && !isShown;
  Show(isGift || isNew, isGift);
}

void EventIconNotify::Light(bool lit) { Show(lit, lit); }

void EventIconNotify::Show(bool lit, bool isGift) {
  if (Icon) Icon->SetActive(lit && !isForceHide);
  if (Amount) Amount->SetActive(false);
  if (ImgMark) ImgMark->SetActive(lit);
  if (giftMark) giftMark->SetActive(isGift);
}

void EventIconNotify::UpdateIcon() {
  const BaseDynamicEvent* manager = BaseDynamicEvent::Find(eventType);
  UpdateIcon(manager && manager->HasShownNotify());
}

void EventIconNotify::UpdateManagerNotifyStatus() {
  BaseDynamicEvent* manager = BaseDynamicEvent::Find(eventType);
  // Without a network, the buttons of most events open nothing, so the player hasn't seen the event.
  const bool needsNetwork = true;
  // An event that couldn't be opened keeps its status, so its dot stays lit for later.
  if (!manager || !manager->IsShowInMain() || !manager->IsEventReady(needsNetwork)) return;
  manager->SetHasShownNotify(true);
  UpdateIcon(true);
}

void EventIconNotify::OnNotifyStatusChanged(eDynamicEventType kind, bool isShown) {
  if (kind == eventType) UpdateIcon(isShown);
}

void EventIconNotify::OnEnable() { Listen(BaseDynamicEvent::OnNotifyShowStatusChanged, &EventIconNotify::OnNotifyStatusChanged); }
