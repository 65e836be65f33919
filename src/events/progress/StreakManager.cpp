/*
 * Gives StreakManager an empty list of fields; its methods stand in the header.
 */
#include "events/progress/StreakManager.h"

FIELDS_OF(StreakManager)
