// MissionPassBundlePopup.h: sells the season pass. The first parameter is called when it was bought, the second one when it has closed.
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
