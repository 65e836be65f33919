/*
 * Lists the fields of the event list for code that handles records by field.
 */
#include "liveops/DynamicEventData.h"

FIELDS_OF(DynamicEventData, data, tags, serverTime)
