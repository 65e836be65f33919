// EventDailyAdsBonusMain.h: the daily cinema's button on the home.
#pragma once
#include "offers/dailyads/EventDailyAdsBonusPopup.h"
#include "shop/OfferMain.h"

class EventDailyAdsBonusMain : public OfferMain<EventDailyAdsBonusPopup> {
  FIELDS(EventDailyAdsBonusMain)
};
