// EventEndlessSalePopup.h: the pack whose turn it is, and the next ones behind it.
#pragma once
#include "shop/OfferPopup.h"

class PackChain;

class EventEndlessSalePopup : public OfferPopup {
  FIELDS(EventEndlessSalePopup)
  static constexpr const char* identifier = "Popup/EndlessPopup";
  static constexpr eDynamicEventType TYPE = eDynamicEventType::Endless;
  Ref<PackChain> chain;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
};
