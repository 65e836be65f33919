/*
 * Hands itemType to FIELDS_OF as the listed field of SubShowItem.
 */
#include "shop/SubShowItem.h"

FIELDS_OF(SubShowItem, itemType)
