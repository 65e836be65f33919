#include "offers/endless/EventEndlessMain.h"

FIELDS_OF(EventEndlessMain)
FIELDS_OF(HashTagsOfferEndless)
