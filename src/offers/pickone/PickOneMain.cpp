/*
 * Registers the button and the tag that lead to PickOnePopup.
 */
#include "offers/pickone/PickOneMain.h"

FIELDS_OF(PickOneMain)
FIELDS_OF(HashTagsOfferPickOne)
