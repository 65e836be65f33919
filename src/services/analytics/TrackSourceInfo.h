// TrackSourceInfo.h: where something that the player gets comes from.
#pragma once
#include "engine/core/Fields.h"

ENUM(eCurrencyType, NONE = -1, SHOP, PROGRESSION, EVENT, OFFER, SUB, SIGNIN, CHEAT)
ENUM(ePriceType, Free = -1, IAP, Ads, Coin)

struct TrackSourceInfo {
  FIELDS(TrackSourceInfo)
  eCurrencyType currencyType = eCurrencyType::NONE;
  std::string reason;  // "level_chest"
  ePriceType priceType = ePriceType::Free;
  std::string packName;
};
