// ShopBundleSubScription.h: the club's place in the shop, with what it offers. Its button buys it.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;
class SubShowItem;

class ShopBundleSubScription : public BaseUIComp {
  FIELDS(ShopBundleSubScription)
  Ref<Label> textPrice;
  std::vector<Ref<Object>> holderLeft01, holderLeft02;
  std::vector<Ref<SubShowItem>> listItemTop, listItemBottom;
  void UpdateUI();
  void OnBuy();
};
