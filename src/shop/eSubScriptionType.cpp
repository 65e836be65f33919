/*
 * Gives the enum's values their names, from None to Year.
 */
#include "shop/eSubScriptionType.h"

NAMES_OF(eSubScriptionType, None, Week, Month, Year)
