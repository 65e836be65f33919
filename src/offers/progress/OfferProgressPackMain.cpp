/*
 * Supplies the field list of the home button, which is empty.
 */
#include "offers/progress/OfferProgressPackMain.h"

FIELDS_OF(OfferProgressPackMain)
