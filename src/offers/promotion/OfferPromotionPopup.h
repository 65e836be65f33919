// OfferPromotionPopup.h: shows the packs that are sold, and the gifts that the first of them opens.
#pragma once
#include "shop/OfferTag.h"

class PackCard;

class OfferPromotionPopup : public OfferPopup {
  FIELDS(OfferPromotionPopup)
  static constexpr const char *identifier = "Popup/OfferPromotionPopup", *TITLE = "PromotionPack_Name";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> packs;  // In the order of the table.
  Ref<Object> hint;                  // Says on the first pack that it opens the gifts.

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;

 private:
  void OnPaid();
};

class OfferPromotionMain : public PopupMain<OfferPromotionPopup> {
  FIELDS(OfferPromotionMain)
};
class HashTagsOfferPromotion : public OfferTag<OfferPromotionPopup> {
  FIELDS(HashTagsOfferPromotion)
};
