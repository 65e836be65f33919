/*
 * Expands ENUM_NAMES for the enum of subscription lengths declared in the header.
 */
#include "shop/store/eSubScriptionType.h"

ENUM_NAMES(eSubScriptionType)
