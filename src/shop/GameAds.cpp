/*
 * Refuses banners in every case, whatever the two flags say.
 */
#include "shop/GameAds.h"

FIELDS_OF(GameAds)

bool GameAds::CanShowAdsBanner(bool, bool) { return false; }
