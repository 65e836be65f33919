// SingleBundlePopup.h: sells the starter pack or the weekend's pack. The first parameter is the pack's name in the shop,
// the second one is called when the popup has closed.
#pragma once
#include "engine/pictures/Sprite.h"
#include "shop/OfferPopup.h"

class Image;
class PackCard;
class TitleBannerItem;
struct PackOffer;

class SingleBundlePopup : public OfferPopup {
  FIELDS(SingleBundlePopup)
  static constexpr const char* identifier = "Popup/OfferStarterBundlePopup";
  Ref<TitleBannerItem> ribbon;
  Ref<Image> emblem, velvet;
  Res<Sprite> starterScene, weekendScene, starterRibbon, weekendRibbon, starterVelvet, weekendVelvet;
  Ref<PackCard> pack;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  // What is sold now under one of the two names. The shop asks this, too.
  static PackOffer OfferOf(const std::string& shopName);
  static void HandInSteps();

 private:
  bool isWeekend = false;
};
