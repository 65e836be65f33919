#include "offers/hardlevel/OfferHardLevelManager.h"

FIELDS_OF(OfferHardLevelManager, saveData)
