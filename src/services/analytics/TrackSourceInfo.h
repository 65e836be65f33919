// TrackSourceInfo.h: where something that the player gets comes from.
#pragma once
#include "engine/core/Fields.h"

enum class eCurrencyType : int { NONE = -1, SHOP, PROGRESSION, EVENT, OFFER, SUB, SIGNIN, CHEAT };
enum class ePriceType : int { Free = -1, IAP, Ads, Coin };
NAMES(eCurrencyType)
NAMES(ePriceType)

struct TrackSourceInfo {
  FIELDS(TrackSourceInfo)
  eCurrencyType currencyType = eCurrencyType::NONE;
  std::string reason;  // "level_chest"
  ePriceType priceType = ePriceType::Free;
  std::string packName;
};
