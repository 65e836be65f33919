#include "shop/PackSale.h"

FIELDS_OF(PackSale, content, rewards, locationType, reason, priceType, packName)
