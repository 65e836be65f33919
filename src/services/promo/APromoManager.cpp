#include "services/promo/APromoManager.h"

FIELDS_OF(APromoManager)
