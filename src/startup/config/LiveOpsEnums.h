// LiveOpsEnums.h: what is told of events. The kinds themselves are only declared here, so that a new one compiles little anew.
#pragma once
#include "engine/core/Fields.h"

enum class eDynamicEventType : int;
NAMES(eDynamicEventType)

// What kind of player this one is, by the server's rules: see UserSegment in liveops.
enum class eUserPaySegment : int { Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid };
NAMES(eUserPaySegment)
enum class eUserActivitySegment : int { Light_User, Middle_User, Heavy_User, Super_User, Invalid };
NAMES(eUserActivitySegment)

enum class eDynamicLiveOpsType : int { None, Default };
NAMES(eDynamicLiveOpsType)

// Kinds of trial that an event is part of; bits.
enum class eEventTagType : int { None, ABTest, Beta };
NAMES(eEventTagType)

enum class eEventStatus : int { Unknown, New, Updating, Running, Stopped, Closed, Error };
NAMES(eEventStatus)

// By how much a player's score counts more, in competitions.
enum class eMultiBonusScore : int { None = -1, x1 = 1, x2 = 2, x4 = 4, x6 = 6, x10 = 10 };
NAMES(eMultiBonusScore)

// What a row of wins makes grow: the powers of the next level, its shots, or the lift.
enum class eStreakType : int { None = -1, Crown, Move, Elevator };
NAMES(eStreakType)

// The season that the game is dressed for.
enum class eGameThemeType : int { Default, Xmas, NewYear, Valentine };
NAMES(eGameThemeType)
