/*
 * CanShow adds to the base check that today has a pack, still unclaimed.
 */
#include "offers/supersale/OfferSuperSaleMain.h"

#include "offers/supersale/OfferSuperSaleManager.h"

FIELDS_OF(OfferSuperSaleMain)

bool OfferSuperSaleMain::CanShow() const {
  const ValueClaimInfo* today = OfferSuperSaleManager::I->currentPackToday();
  return OfferMain::CanShow() && today && !today->isClaimed;
}
