/*
 * Gives DailyBonusChangeManager an empty field list, without any logic.
 */
#include "events/daily/DailyBonusChangeManager.h"

FIELDS_OF(DailyBonusChangeManager)
