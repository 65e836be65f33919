/*
 * The ladder's button and tag add no fields to their bases.
 */
#include "offers/endless2/EventEndless2Main.h"

FIELDS_OF(EventEndless2Main)
FIELDS_OF(HashTagsOfferEndless2)
