/*
 * Defines the names of the kinds in one source file.
 */
#include "liveops/calendar/eDynamicEventType.h"

ENUM_NAMES(eDynamicEventType)
