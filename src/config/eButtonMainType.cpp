/*
 * Defines the names of the values of the header's four enums.
 */
#include "config/eButtonMainType.h"

ENUM_NAMES(eButtonMainType)
ENUM_NAMES(eButtonAnimType)
ENUM_NAMES(eDownloadDLC_Type)
ENUM_NAMES(eBottomEventType)
