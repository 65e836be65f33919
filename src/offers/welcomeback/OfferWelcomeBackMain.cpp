/*
 * The button needs both the base's consent and a sale with packs left.
 */
#include "offers/welcomeback/OfferWelcomeBackMain.h"

#include "offers/welcomeback/OfferWelcomeBackManager.h"

FIELDS_OF(OfferWelcomeBackMain)

bool OfferWelcomeBackMain::CanShow() const { return OfferMain::CanShow() && OfferWelcomeBackManager::I->isShowMain(); }
