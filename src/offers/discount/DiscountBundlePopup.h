// DiscountBundlePopup.h: shows the two packs of the discount. Its first parameter is true if it greets the player with an
// introduction. The second one is called when the popup has closed.
#pragma once
#include "shop/OfferTag.h"

class PackCard;
struct PackOffer;

class DiscountBundlePopup : public OfferPopup {
  FIELDS(DiscountBundlePopup)
  static constexpr const char* identifier = "Popup/DiscountBundlePopup";
  static const eDynamicEventType TYPE;
  Ref<Object> GroupMessage, GroupBundle;
  std::vector<Ref<PackCard>> PackList;  // In the order of DiscountPackManager::PackListToCheck.

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  void OnOk();
  // What is sold in this place. The shop asks this, too.
  static PackOffer OfferOf(const std::string& place);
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
