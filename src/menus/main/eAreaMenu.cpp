/*
 * Supplies the names of the eAreaMenu values as text.
 */
#include "menus/main/eAreaMenu.h"

ENUM_NAMES(eAreaMenu)
