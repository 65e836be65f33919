/*
 * Gives the lengths of a subscription their names as text.
 */
#include "services/store/eSubScriptionType.h"

ENUM_NAMES(eSubScriptionType)
