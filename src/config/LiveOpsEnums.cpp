/*
 * Provides the value names of the event and player enumerations, except for eDynamicEventType.
 */
#include "config/LiveOpsEnums.h"

ENUM_NAMES(eUserPaySegment)
ENUM_NAMES(eUserActivitySegment)
ENUM_NAMES(eDynamicLiveOpsType)
ENUM_NAMES(eEventTagType)
ENUM_NAMES(eEventStatus)
ENUM_NAMES(eMultiBonusScore)
ENUM_NAMES(eStreakType)
ENUM_NAMES(eGameThemeType)
