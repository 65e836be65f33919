// ShopAdsCoin.h: a few coins for nothing once a day, or for a video, so many times a day.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;
class TimeBoardItem;

class ShopAdsCoin : public BaseUIComp {
  FIELDS(ShopAdsCoin)
  Ref<Label> amountCoinText, limitAdsText;
  Ref<Object> icon;  // where coins fly from
  Ref<Object> freeAdsButton, limitAdsButton;
  Ref<TimeBoardItem> timeBoard;
  bool isLimitAds = false;  // for videos
  int amountRewardCoin = 100, limitAdsNumber = 3;

  void UpdateUI();
  void OnTake();

 private:
  int Watched() const;
  bool IsReady() const;
  Task<> Give();
};
