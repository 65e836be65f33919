/*
 * Defines the button's field list, which is empty: OfferMain does the work.
 */
#include "offers/allinone/OfferAllInOneMain.h"

FIELDS_OF(OfferAllInOneMain)
