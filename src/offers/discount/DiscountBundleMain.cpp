/*
 * Defines the field tables for the discount's home button and tag.
 */
#include "offers/discount/DiscountBundleMain.h"

FIELDS_OF(DiscountBundleMain)
FIELDS_OF(HashTagsOfferDiscountPack)
