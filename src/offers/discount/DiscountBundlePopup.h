// DiscountBundlePopup.h: the two packs of the discount, on cards. The first parameter: does it greet with an introduction? The
// second one is called when the popup has closed.
#pragma once
#include "shop/OfferTag.h"

class PackCard;
struct PackOffer;

class DiscountBundlePopup : public OfferPopup {
  FIELDS(DiscountBundlePopup)
  static constexpr const char* identifier = "Popup/DiscountBundlePopup";
  static const eDynamicEventType TYPE;
  Ref<Object> GroupMessage, GroupBundle;
  std::vector<Ref<PackCard>> PackList;  // in the order of the places

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  void OnOk();
  static PackOffer OfferOf(const std::string& place);  // also for the shop
  static void HandInStep();

 private:
  void ShowPacks();
  void OnPaid();
};

class DiscountBundleMain : public PopupMain<DiscountBundlePopup> {
  FIELDS(DiscountBundleMain)
};
class HashTagsOfferDiscountPack : public OfferTag<DiscountBundlePopup> {
  FIELDS(HashTagsOfferDiscountPack)
};
