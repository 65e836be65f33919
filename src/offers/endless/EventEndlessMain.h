// EventEndlessMain.h: what leads to the endless sale: its button on the home, and its tag above the popups of levels.
#pragma once
#include "offers/endless/EventEndlessSalePopup.h"
#include "shop/OfferMain.h"

class EventEndlessMain : public OfferMain<EventEndlessSalePopup> {
  FIELDS(EventEndlessMain)
  std::vector<Ref<EventEndlessSaleThemeType>> listTheme;
  void UpdateUI() override;
};
class HashTagsOfferEndless : public OfferTag<EventEndlessSalePopup> {
  FIELDS(HashTagsOfferEndless)
};
