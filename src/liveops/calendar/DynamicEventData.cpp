/*
 * Names the fields that make up the server's calendar answer.
 */
#include "liveops/calendar/DynamicEventData.h"

FIELDS_OF(DynamicEventData, data, tags, serverTime)
