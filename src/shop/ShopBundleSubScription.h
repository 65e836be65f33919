// ShopBundleSubScription.h: the card of the shop that sells the club, which is the game's subscription. It shows what
// members get, and its button buys a membership.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;
class SubShowItem;

class ShopBundleSubScription : public BaseUIComp {
  FIELDS(ShopBundleSubScription)
  Ref<Label> textPrice;
  std::vector<Ref<Object>> holderLeft01, holderLeft02;  // What members get; see GlobalClub::CheckShowSubItem.
  std::vector<Ref<SubShowItem>> listItemTop, listItemBottom;
  void UpdateUI();
  void OnBuy();
};
