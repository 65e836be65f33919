// OfferLevelClearPopup.h: the bundle for a celebrated level, whose number is the first parameter; and what leads to it: the result of that
// level, the home, and a button there.
#pragma once
#include "offers/LevelOfferPopup.h"
#include "shop/OfferTag.h"

class Label;

class OfferLevelClearPopup : public LevelOfferPopup {
  FIELDS(OfferLevelClearPopup)
  static constexpr const char* identifier = "Popup/OfferLevelClearPopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<Label>> listTextTitle;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  static void HandInSteps();
};

class OfferLevelClearMain : public PopupMain<OfferLevelClearPopup> {
  FIELDS(OfferLevelClearMain)
};
