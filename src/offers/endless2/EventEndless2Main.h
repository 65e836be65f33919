// EventEndless2Main.h: what leads to the ladder of packs: its button on the home, and its tag above the popups of levels.
#pragma once
#include "offers/endless2/EventEndless2Popup.h"
#include "shop/OfferMain.h"

class EventEndless2Main : public OfferMain<EventEndless2Popup> {
  FIELDS(EventEndless2Main)
};
class HashTagsOfferEndless2 : public OfferTag<EventEndless2Popup> {
  FIELDS(HashTagsOfferEndless2)
};
