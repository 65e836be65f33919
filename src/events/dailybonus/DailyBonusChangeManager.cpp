#include "events/dailybonus/DailyBonusChangeManager.h"

FIELDS_OF(DailyBonusChangeManager)
