// TrackSourceInfo.h: says for statistics where a reward comes from, and what the player paid for it.
#pragma once
#include "engine/types/Fields.h"

ENUM(eCurrencyType, NONE = -1, SHOP, PROGRESSION, EVENT, OFFER, SUB, SIGNIN, CHEAT)
ENUM(ePriceType, Free = -1, IAP, Ads, Coin)

struct TrackSourceInfo {
  FIELDS(TrackSourceInfo)
  eCurrencyType currencyType = eCurrencyType::NONE;
  std::string reason;  // "level_chest"
  ePriceType priceType = ePriceType::Free;
  std::string packName;  // if it was bought with money
};
