/*
 * Lists the single field of SubShowItem for the FIELDS_OF macro.
 */
#include "sales/SubShowItem.h"

FIELDS_OF(SubShowItem, itemType)
