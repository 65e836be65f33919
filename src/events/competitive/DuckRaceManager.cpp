/*
 * Gives the race's manager its field list, which names none.
 */
#include "events/competitive/DuckRaceManager.h"

FIELDS_OF(DuckRaceManager)
