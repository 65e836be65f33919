// LiveOpsEnums.h: what is told of events. The kinds themselves are only declared here, so that a new one compiles little anew.
#pragma once
#include "engine/core/Fields.h"

enum class eDynamicEventType : int;
NAMES(eDynamicEventType)

// What kind of player this one is, by the server's rules: see UserSegment in liveops.
ENUM(eUserPaySegment, Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid)
ENUM(eUserActivitySegment, Light_User, Middle_User, Heavy_User, Super_User, Invalid)

ENUM(eDynamicLiveOpsType, None, Default)

// Kinds of trial that an event is part of; bits.
ENUM(eEventTagType, None, ABTest, Beta)

ENUM(eEventStatus, Unknown, New, Updating, Running, Stopped, Closed, Error)

// By how much a player's score counts more, in competitions.
ENUM(eMultiBonusScore, None = -1, x1 = 1, x2 = 2, x4 = 4, x6 = 6, x10 = 10)

// What a row of wins makes grow: the powers of the next level, its shots, or the lift.
ENUM(eStreakType, None = -1, Crown, Move, Elevator)

// The season that the game is dressed for.
ENUM(eGameThemeType, Default, Xmas, NewYear, Valentine)
