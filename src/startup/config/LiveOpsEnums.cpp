/*
 * Lists the names of the enums in LiveOpsEnums.h, in their order there. eDynamicEventType has no
 * list here, since that header declares it without its values.
 */
#include "startup/config/LiveOpsEnums.h"

NAMES_OF(eUserPaySegment, Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid)
NAMES_OF(eUserActivitySegment, Light_User, Middle_User, Heavy_User, Super_User, Invalid)
NAMES_OF(eDynamicLiveOpsType, None, Default)
NAMES_OF(eEventTagType, None, ABTest, Beta)
NAMES_OF(eEventStatus, Unknown, New, Updating, Running, Stopped, Closed, Error)
NAMES_OF(eMultiBonusScore, None, x1, x2, x4, x6, x10)
NAMES_OF(eStreakType, None, Crown, Move, Elevator)
NAMES_OF(eGameThemeType, Default, Xmas, NewYear, Valentine)
