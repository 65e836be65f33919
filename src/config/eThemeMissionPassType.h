// eThemeMissionPassType.h: the looks that the season pass can have.
#pragma once
#include "engine/types/Fields.h"

ENUM(eThemeMissionPassType, MissionPass, EggsPass, USAPass, TropicalPass, GoldenPass, HalloweenPass, XmasPass, NewYearPass)
