/*
 * Gives both enums their names and TrackSourceInfo its list of fields.
 */
#include "services/analytics/TrackSourceInfo.h"

ENUM_NAMES(eCurrencyType)
ENUM_NAMES(ePriceType)
FIELDS_OF(TrackSourceInfo, currencyType, reason, priceType, packName)
