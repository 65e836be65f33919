#include "startup/config/eThemeMissionPassType.h"

NAMES_OF(eThemeMissionPassType, MissionPass, EggsPass, USAPass, TropicalPass, GoldenPass, HalloweenPass, XmasPass, NewYearPass)
