/*
 * Lists the field that names the pack against pop-up ads.
 */
#include "offers/OfferRemoveAdsManager.h"

FIELDS_OF(OfferRemoveAdsManager, packageNamePopupAds)
