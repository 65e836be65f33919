/*
 * Supplies the field list of the home button, which is empty.
 */
#include "offers/purchasebonus/PurchaseBonusMain.h"

FIELDS_OF(PurchaseBonusMain)
