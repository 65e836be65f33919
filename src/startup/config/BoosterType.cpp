/*
 * Gives the booster types their names, in the order of the enum.
 */
#include "startup/config/BoosterType.h"

NAMES_OF(BoosterType, None, Clock, ColorBomb, Hammer, TNT, Random, ThunderBolt, Rocket, ColorBrush, Boomerang, ColourBall,
         RocketBall)
