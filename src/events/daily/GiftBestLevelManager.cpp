/*
 * Gives GiftBestLevelManager an empty field list, without any logic.
 */
#include "events/daily/GiftBestLevelManager.h"

FIELDS_OF(GiftBestLevelManager)
