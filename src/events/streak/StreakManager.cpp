/*
 * Holds just the field registration; the methods are defined in the class.
 */
#include "events/streak/StreakManager.h"

FIELDS_OF(StreakManager)
