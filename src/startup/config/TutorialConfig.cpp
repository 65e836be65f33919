/*
 * Ties the tutorial states and the fields of the tutorial records to their names.
 */
#include "startup/config/TutorialConfig.h"

NAMES_OF(TutorialState, BoosterBomb, BoosterRainbow, BoosterThunder, BoosterLaser, SwapBall)
FIELDS_OF(TutorialConfigItem, Name, Description, State, UseArrow, ButtonName, AnchorPositionY, localizeKey)
FIELDS_OF(TutorialConfig, Tutorials)
