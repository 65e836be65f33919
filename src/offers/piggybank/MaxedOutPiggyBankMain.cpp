/*
 * Registers the home's button that leads to MaxedOutPiggyBankPopup.
 */
#include "offers/piggybank/MaxedOutPiggyBankMain.h"

FIELDS_OF(MaxedOutPiggyBankMain)
