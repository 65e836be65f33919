/*
 * Supplies the field lists, both empty, of button and tag.
 */
#include "offers/promotion/OfferPromotionMain.h"

FIELDS_OF(OfferPromotionMain)
FIELDS_OF(HashTagsOfferPromotion)
