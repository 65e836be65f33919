/*
 * Defines the names of the tutorial states and the field lists of both types.
 */
#include "config/TutorialConfig.h"

ENUM_NAMES(TutorialState)
FIELDS_OF(TutorialConfigItem, Name, Description, State, UseArrow, ButtonName, AnchorPositionY, localizeKey)
FIELDS_OF(TutorialConfig, Tutorials)
