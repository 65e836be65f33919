/*
 * Lists no fields of its own for the festival's event class.
 */
#include "events/progress/EventFestivalManager.h"

FIELDS_OF(EventFestivalManager)
