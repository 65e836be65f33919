/*
 * Registers an empty field list, since the manager declares no data.
 */
#include "events/bestlevel/GiftBestLevelManager.h"

FIELDS_OF(GiftBestLevelManager)
