/*
 * Hands packageName to FIELDS_OF as the listed field of StarterPackManager.
 */
#include "shop/StarterPackManager.h"

FIELDS_OF(StarterPackManager, packageName)
