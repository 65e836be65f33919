// MissionPassBundlePopup.h: sells the season pass. Both parameters are an Action<>: the first one is called when the player
// has bought the pass, the second one when the popup has closed.
#pragma once
#include "shop/OfferPopup.h"

class Label;
class PackCard;
class TitleBannerItem;

class MissionPassBundlePopup : public OfferPopup {
  FIELDS(MissionPassBundlePopup)
  static constexpr const char* identifier = "Popup/MissionPassBundlePopup";
  Ref<TitleBannerItem> ribbon;
  Ref<Label> text;
  Ref<PackCard> pack;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;

 private:
  Action<> buyCallback;
};
