// LuckySpinConfig.h: the tables of the wheel of fortune.
#pragma once
#include "liveops/tables/EventItemInfo.h"

// LuckySpinConfig: a reward on the wheel. `content` is the number of its field, from 1. A field with several rewards has a
// row for each, and the first of them says how often the field is drawn.
struct LuckySpinConfig : EventItemInfoWithReward {
  FIELDS(LuckySpinConfig)
  int randomValue = 0;                         // The field's weight among all fields.
  bool GivesAnything() const { return true; }  // Fields without a reward stay, since each one has its place on the wheel.
};

// The price of a paid spin. The rows stand in the order of the day's spins.
struct LuckySpinVipCoinConfig {
  FIELDS(LuckySpinVipCoinConfig)
  int Content = 0, Coin = 0;
};
