/*
 * Defines the names of the values of the season pass enum.
 */
#include "config/eThemeMissionPassType.h"

ENUM_NAMES(eThemeMissionPassType)
