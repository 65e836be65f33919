/*
 * Gives MissionPassManager an empty list of fields, and defines nothing else.
 */
#include "events/progress/MissionPassManager.h"

FIELDS_OF(MissionPassManager)
