// AreaSubscription.h: the club with its three prices, for a week, a month or a year. It takes the place of the shelves in the main
// menu's shop where GlobalStore::IsShowAreaSubscription says so.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;
class SubShowItem;

class AreaSubscription : public BaseUIComp {
  FIELDS(AreaSubscription)
  Ref<Object> BuyWeekButton;
  Ref<Label> PriceWeekText, PriceMonthText, PriceYearText, ContentPolicyText;
  std::vector<Ref<Object>> listHolder01, listHolder02;  // as on SubScriptionPopup
  std::vector<Ref<SubShowItem>> listItemTop, listItemBottom;

  void UpdateUI();
  void OnBuy(const std::string& time);  // "Week", "Month", "Year"
  void OnEnable() override;

 private:
  void UpdateButtonBuy();
  bool isClickButtonBuy = false;
};
