/*
 * Provides the names of the level enumerations' values as text.
 */
#include "config/LevelKinds.h"

ENUM_NAMES(TargetType)
ENUM_NAMES(eLoseReason)
ENUM_NAMES(ExtraPropType)
