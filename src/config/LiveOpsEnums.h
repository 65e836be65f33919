// LiveOpsEnums.h: enumerations about events and players. The kinds of events are only declared here: their list, which often
// grows, stands in eDynamicEventType.h, so that a new event compiles few files anew.
#pragma once
#include "engine/types/Fields.h"

enum class eDynamicEventType : int;
NAMES(eDynamicEventType)

// How much the player pays and plays, by the server's rules: see UserSegment in liveops.
ENUM(eUserPaySegment, Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid)
ENUM(eUserActivitySegment, Light_User, Middle_User, Heavy_User, Super_User, Invalid)

ENUM(eDynamicLiveOpsType, None, Default)

// The trials that an event is part of. The values are bits, which can be combined.
ENUM(eEventTagType, None, ABTest, Beta)

ENUM(eEventStatus, Unknown, New, Updating, Running, Stopped, Closed, Error)

// In competitions, the player's score may be multiplied.
ENUM(eMultiBonusScore, None = -1, x1 = 1, x2 = 2, x4 = 4, x6 = 6, x10 = 10)

// What several wins in a row bring: powers in the next level, more shots in it, or a higher place of the elevator.
ENUM(eStreakType, None = -1, Crown, Move, Elevator)

// The season for which the game is decorated.
ENUM(eGameThemeType, Default, Xmas, NewYear, Valentine)
