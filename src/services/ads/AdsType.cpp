/*
 * Provides the names of both ad enums in one source file.
 */
#include "services/ads/AdsType.h"

ENUM_NAMES(AdsType)
ENUM_NAMES(BannerPosition)
