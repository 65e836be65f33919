#include "shop/store/eSubScriptionType.h"

NAMES_OF(eSubScriptionType, None, Week, Month, Year)
