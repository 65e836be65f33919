/*
 * Defines the field lists of the button and tag, both empty.
 */
#include "offers/combo/OfferOnSalePackMain.h"

FIELDS_OF(OfferOnSalePackMain)
FIELDS_OF(HashTagsOfferOnSalePack)
