/*
 * Lists the manager's one field, packageName, whose default the header sets.
 */
#include "offers/WeekendPackManager.h"

FIELDS_OF(WeekendPackManager, packageName)
