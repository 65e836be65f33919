/*
 * Lists the fields of a gift row and of its table.
 */
#include "events/bestlevel/ConfigGiftBestLevel.h"

FIELDS_OF(ConfigGiftBestLevelRecord, content, level, rewardType, amount, addType)
FIELDS_OF(ConfigGiftBestLevel, records)
