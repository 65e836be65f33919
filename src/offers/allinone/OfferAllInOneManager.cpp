// OfferAllInOneManager.cpp: notes which pack was bought.
#include "offers/allinone/OfferAllInOneManager.h"

#include "liveops/calendar/eDynamicEventType.h"

ENUM_NAMES(eOfferAllInOneType)
FIELDS_OF(OfferAllInOneConfig, packageName, offerType, rewardType, amount, addType, adsChina)
FIELDS_OF(OfferAllInOneManager::SaveData, offerType)
FIELDS_OF(OfferAllInOneManager, saveData)
const eDynamicEventType OfferAllInOneManager::TYPE = eDynamicEventType::OfferAllInOne;

// Compares the marks of bought packs with the number of packs on sale.
std::vector<float> OfferAllInOneManager::GetEventProgress() const {
  return ConfigEventItemManager::PartClaimed(Marks(), Packs().size());
}

void OfferAllInOneManager::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  // The content is the name of a pack type, as SetData writes it. A name that Parse doesn't know
  // leaves the last noted type as it was.
  saveData.offerType = Parse<eOfferAllInOneType>(sale.content).value_or(saveData.offerType);
}
