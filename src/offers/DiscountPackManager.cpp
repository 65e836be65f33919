/*
 * Lists the fields of the discount event and its pack records.
 */
#include "offers/DiscountPackManager.h"

FIELDS_OF(ConfigDiscountPack, packName)
FIELDS_OF(DiscountPackManager, ConfigPack)
