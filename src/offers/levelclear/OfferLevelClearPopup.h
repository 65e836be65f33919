// OfferLevelClearPopup.h: shows the bundle for a celebrated level, whose number is the first parameter. It opens after the
// result of that level, or at home, or by its button there.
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
