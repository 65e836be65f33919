// PickOnePopup.h: shows the packs to choose from, and below them a card that sells all together.
#pragma once
#include "shop/OfferTag.h"

class PackCard;
enum class eThemePickOneType : int;

// A part of the popup that is seen only in one theme.
class PickOneThemeType : public BaseUIComp {
  FIELDS(PickOneThemeType)
  eThemePickOneType themeType{};
};

class PickOnePopup : public OfferPopup {
  FIELDS(PickOnePopup)
  static constexpr const char* identifier = "Popup/OfferChooseOnePopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> packs;
  Ref<PackCard> all;
  std::vector<Ref<PickOneThemeType>> listTheme;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
};

class PickOneMain : public PopupMain<PickOnePopup> {
  FIELDS(PickOneMain)
};
class HashTagsOfferPickOne : public OfferTag<PickOnePopup> {
  FIELDS(HashTagsOfferPickOne)
};
