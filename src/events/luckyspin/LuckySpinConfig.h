// LuckySpinConfig.h: the tables of the wheel of fortune.
#pragma once
#include "liveops/EventItemInfo.h"

// One thing that a field of the wheel gives; `content` is the field's number, from 1. Of several for one field the first says how
// often it is drawn.
struct LuckySpinConfig : EventItemInfoWithReward {
  FIELDS(LuckySpinConfig)
  int randomValue = 0;
  bool GivesAnything() const { return true; }  // each field has its place on the wheel
};

// The price of a paid spin, in their order.
struct LuckySpinVipCoinConfig {
  FIELDS(LuckySpinVipCoinConfig)
  int Content = 0, Coin = 0;
};
