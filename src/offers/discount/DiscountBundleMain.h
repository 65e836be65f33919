// DiscountBundleMain.h: what leads to the discount: its button on the home, and its tag above the popups of levels.
#pragma once
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/HashTags.h"

class DiscountBundleMain : public ButtonMainBase {
  FIELDS(DiscountBundleMain)
  eDynamicEventType eventType() const override { return eDynamicEventType::DiscountPack; }
  void OnButtonClicked() override;
  void UpdateUI() override;
};

class HashTagsOfferDiscountPack : public HashTagsBase {
  FIELDS(HashTagsOfferDiscountPack)
  eDynamicEventType eventType() const override { return eDynamicEventType::DiscountPack; }
  void Open() override;
};
