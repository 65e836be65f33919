/*
 * Lists the saved record as the offer's registered field.
 */
#include "offers/OfferHardLevelManager.h"

FIELDS_OF(OfferHardLevelManager, saveData)
