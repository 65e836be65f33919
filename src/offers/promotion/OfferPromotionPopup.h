// OfferPromotionPopup.h: the packs that are sold, and the gifts that wait for the first one.
#pragma once
#include "shop/OfferTag.h"

class PackCard;

class OfferPromotionPopup : public OfferPopup {
  FIELDS(OfferPromotionPopup)
  static constexpr const char *identifier = "Popup/OfferPromotionPopup", *TITLE = "PromotionPack_Name";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> packs;  // in the order of the table
  Ref<Object> hint;                  // on the first pack: it opens the gifts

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
