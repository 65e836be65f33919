// ShopAdsCoin.h: a card of the shop that gives a few coins. There are two kinds: one is free once a day, the other gives
// coins for a watched video, several times a day.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Label;
class TimeBoardItem;

class ShopAdsCoin : public BaseUIComp {
  FIELDS(ShopAdsCoin)
  Ref<Label> amountCoinText, limitAdsText;
  Ref<Object> icon;                           // The coins fly from here.
  Ref<Object> freeAdsButton, limitAdsButton;  // One for each kind.
  Ref<TimeBoardItem> timeBoard;               // Shows when there are coins again.
  bool isLimitAds = false;                    // This is the kind for videos.
  int amountRewardCoin = 100;
  int limitAdsNumber = 3;  // Videos a day.

  void UpdateUI();
  void OnTake();

 private:
  int WatchedToday() const;
  bool IsReady() const;
  Task<> Give();
};
