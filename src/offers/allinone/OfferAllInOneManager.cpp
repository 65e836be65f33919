#include "offers/allinone/OfferAllInOneManager.h"

#include "liveops/eDynamicEventType.h"

NAMES_OF(eOfferAllInOneType, None, All_In_Pack_1, All_In_Pack_2, All_In_One_Total)
FIELDS_OF(OfferAllInOneConfig, packageName, offerType, rewardType, amount, addType, adsChina)
FIELDS_OF(OfferAllInOneManager::SaveData, offerType)
FIELDS_OF(OfferAllInOneManager, saveData)
const eDynamicEventType OfferAllInOneManager::TYPE = eDynamicEventType::OfferAllInOne;

std::vector<float> OfferAllInOneManager::GetEventProgress() const {
  return ConfigEventItemManager::PartClaimed(Marks(), Packs().size());
}

void OfferAllInOneManager::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  saveData.offerType = Parse<eOfferAllInOneType>(sale.content).value_or(saveData.offerType);
}
