// OfferSuperSalePopup.h: shows the pack of the day, in the colors of its season.
#pragma once
#include "engine/pictures/Sprite.h"
#include "shop/OfferTag.h"

// Declares the popup of the daily pack and its button at home. The popup fills itself in
// ShowToday, both at Init and when a new pack comes while it is open.
class Image;
class Label;
class PackCard;
class TitleBannerItem;

class OfferSuperSalePopup : public OfferPopup {
  FIELDS(OfferSuperSalePopup)
  static constexpr const char* identifier = "Popup/OfferSuperSalePopup";
  static const eDynamicEventType TYPE;
  Ref<TitleBannerItem> ribbon;
  Ref<Label> text;
  Ref<Image> emblem;
  // ShowToday picks by season, so entries 0 to 3 must exist.
  std::vector<Res<Sprite>> scenes;  // By eFourSeasons.
  Ref<PackCard> pack;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;

 private:
  void ShowToday();
};

class OfferSuperSaleMain : public PopupMain<OfferSuperSalePopup> {
  FIELDS(OfferSuperSaleMain)
  bool CanShow() const override;
};
