// EventEndless2Popup.h: shows the next packs of the ladder. The upper one can be taken.
#pragma once
#include "shop/OfferTag.h"

class PackChain;

class EventEndless2Popup : public OfferPopup {
  FIELDS(EventEndless2Popup)
  static constexpr const char *identifier = "Popup/EventEndless2Popup", *TITLE = "Endless2_Name";
  static const eDynamicEventType TYPE;
  Ref<PackChain> chain;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
};

class EventEndless2Main : public PopupMain<EventEndless2Popup> {
  FIELDS(EventEndless2Main)
};
class HashTagsOfferEndless2 : public OfferTag<EventEndless2Popup> {
  FIELDS(HashTagsOfferEndless2)
};
