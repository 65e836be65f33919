// OfferSuperSaleManager.cpp: counts the days of the sale.
#include "offers/supersale/OfferSuperSaleManager.h"

#include "config/eButtonMainType.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "offers/supersale/OfferSuperSalePopup.h"
#include "services/server/SharedDays.h"
#include "services/server/TimeOnline.h"
#include "shop/OfferTag.h"

ENUM_NAMES(eFourSeasons)
FIELDS_OF(ConfigOfferSuperSaleRecord, content, seasonsType, rewardType, amount, addType, adsChina)
FIELDS_OF(OfferSuperSaleManager::SaveData, lastDateTime, day, listCheckClaimed, watchedAdsCount, listCheckClaimedChina)
FIELDS_OF(OfferSuperSaleManager, saveData)
const eDynamicEventType OfferSuperSaleManager::TYPE = eDynamicEventType::SuperSale;

void OfferSuperSaleManager::Awake() {
  HandInGreeting<OfferSuperSalePopup>(eHomeStep::SuperSale);
  onDayEnd = Do(this, [this] {
    UpdateDate();
    CheckAvailable();
  });
}

// Only the server's days count. If the device's clock is ahead, each start of the game would look like a new day.
void OfferSuperSaleManager::UpdateDate() {
  if (!TimeOnline::IsServerTimeReady()) return;
  const bool isFirstDay = saveData.lastDateTime == -1;
  const bool isNewDay = SharedHelper::CheckPassedDays(saveData.lastDateTime, 1, true);
  if (!isNewDay && !isFirstDay) return;
  saveData.day++;
  SetDataChanged();
  OnNewPack();
  Home::UpdateButton(eButtonMainType::SuperSale);
}

bool OfferSuperSaleManager::HandleConfig() {
  for (ValueClaimInfo& pack : saveData.listCheckClaimedChina) saveData.watchedAdsCount += std::exchange(pack.value, 0);
  return PackListEvent::HandleConfig();
}

void OfferSuperSaleManager::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  Home::UpdateButton(eButtonMainType::SuperSale);  // The button is gone until tomorrow.
}
