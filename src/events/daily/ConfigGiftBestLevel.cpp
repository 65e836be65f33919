/*
 * Lists the fields of the gift records and their table.
 */
#include "events/daily/ConfigGiftBestLevel.h"

FIELDS_OF(ConfigGiftBestLevelRecord, content, level, rewardType, amount, addType)
FIELDS_OF(ConfigGiftBestLevel, records)
