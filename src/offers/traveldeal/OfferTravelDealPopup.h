// OfferTravelDealPopup.h: shows the pack with greetings from its city. Also its button at home, and its board below the
// popups of levels.
#pragma once
#include "engine/pictures/Sprite.h"
#include "menus/eventbase/EventBoards.h"
#include "shop/OfferTag.h"

class Image;
class PackCard;

class OfferTravelDealPopup : public OfferPopup {
  FIELDS(OfferTravelDealPopup)
  static constexpr const char* identifier = "Popup/OfferTravelDealPopup";
  static const eDynamicEventType TYPE;
  Ref<Image> emblem;
  std::vector<Res<Sprite>> scenes;  // By eThemeTravel, the city.
  Ref<PackCard> pack;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  static void HandInStep();
};

class OfferTravelDealMain : public PopupMain<OfferTravelDealPopup> {
  FIELDS(OfferTravelDealMain)
};

class OfferTravelDealBanner : public BoardEventBase {
  FIELDS(OfferTravelDealBanner)
  Ref<PackCard> pack;
  Ref<TimeBoardItem> timeBoard;

  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void UpdateUI() override;
};
