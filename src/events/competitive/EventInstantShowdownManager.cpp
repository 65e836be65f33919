/*
 * Gives the showdown's manager its field list, which is empty.
 */
#include "events/competitive/EventInstantShowdownManager.h"

FIELDS_OF(EventInstantShowdownManager)
