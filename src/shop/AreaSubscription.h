// AreaSubscription.h: sells the club (the game's subscription) for a week, a month or a year. It takes the place of the
// shelves in the main menu's shop if GlobalClub::IsShowAreaSubscription says so.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;
class SubShowItem;

class AreaSubscription : public BaseUIComp {
  FIELDS(AreaSubscription)
  Ref<Object> BuyWeekButton;
  Ref<Label> PriceWeekText, PriceMonthText, PriceYearText, ContentPolicyText;
  std::vector<Ref<Object>> listHolder01, listHolder02;  // What members get; see GlobalClub::CheckShowSubItem.
  std::vector<Ref<SubShowItem>> listItemTop, listItemBottom;

  void UpdateUI();
  // The layout calls this with "Week", "Month" or "Year".
  void OnBuy(const std::string& time);
  void OnEnable() override;

 private:
  void UpdateButtonBuy();
  bool isBuying = false;  // A purchase is under way, so further taps do nothing.
};
