/*
 * Defines the names for this header's enum in one place.
 */
#include "liveops/eDynamicEventType.h"

ENUM_NAMES(eDynamicEventType)
