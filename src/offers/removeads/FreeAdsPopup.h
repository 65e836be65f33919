// FreeAdsPopup.h: sells the pack that removes the ads between levels, and nothing else. Its button at home is for players
// who have met ads only recently.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"
#include "shop/OfferPopup.h"

class PackCard;

class FreeAdsPopup : public OfferPopup {
  FIELDS(FreeAdsPopup)
  static constexpr const char* identifier = "Popup/FreeAdsPopup";
  Ref<PackCard> pack;

  eDynamicEventType eventType() const override { return {}; }
  void Init(const MenuParams& initParams) override;
};

class RemoveAdsButtonMain : public ButtonMainBase {
  FIELDS(RemoveAdsButtonMain)
  bool CanShow() const override;
  void OnButtonClicked() override;
};
