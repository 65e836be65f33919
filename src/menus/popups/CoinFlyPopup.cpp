#include "menus/popups/CoinFlyPopup.h"

FIELDS_OF(CoinFlyPopup)
