#include "services/analytics/TrackSourceInfo.h"

NAMES_OF(eCurrencyType, NONE, SHOP, PROGRESSION, EVENT, OFFER, SUB, SIGNIN, CHEAT)
NAMES_OF(ePriceType, Free, IAP, Ads, Coin)
FIELDS_OF(TrackSourceInfo, currencyType, reason, priceType, packName)
