/*
 * Makes the names of eThemeMissionPassType from the type alone, without a list here.
 */
#include "startup/config/eThemeMissionPassType.h"

ENUM_NAMES(eThemeMissionPassType)
