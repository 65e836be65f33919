/*
 * Defines the cinema button's field list, which adds no fields.
 */
#include "offers/dailyads/EventDailyAdsBonusMain.h"

FIELDS_OF(EventDailyAdsBonusMain)
