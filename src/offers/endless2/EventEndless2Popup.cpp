// EventEndless2Popup.cpp: fills the ladder of packs.
#include "offers/endless2/EventEndless2Popup.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "offers/endless2/EventEndless2Manager.h"
#include "shop/PackChain.h"

FIELDS_OF(EventEndless2Popup, chain)
FIELDS_OF(EventEndless2Main)
FIELDS_OF(HashTagsOfferEndless2)
const eDynamicEventType EventEndless2Popup::TYPE = eDynamicEventType::Endless2;

void EventEndless2Popup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const EventEndless2Manager& ladder = *EventEndless2Manager::I;
  chain->onEnd = Do(this, [this] { Close(); });
  // Taken() counts the claimed marks, whatever their names are. With two claimed it is 2, so the
  // third pack is next, even if the table has renamed the first ones since.
  chain->SetOffers(ladder.PacksOf(ladder.CurrentEventId()), ladder.Taken());
}
