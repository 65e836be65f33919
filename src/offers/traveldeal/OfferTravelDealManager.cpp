// OfferTravelDealManager.cpp: reads the settings of the deal.
#include "offers/traveldeal/OfferTravelDealManager.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "offers/traveldeal/OfferTravelDealPopup.h"

// Takes the price, the city and the duration from the event's settings and feeds the offer that
// the popup and the board show. Offer starts from the base class's pack and sets the kind of price
// on it. SetShown saves that the popup was seen, which the board waits for.
ENUM_NAMES(eThemeTravel)
FIELDS_OF(OfferTravelDealManager::SaveData, themeType)
FIELDS_OF(OfferTravelDealManager, saveData)
const eDynamicEventType OfferTravelDealManager::TYPE = eDynamicEventType::OfferTravelDeal;

void OfferTravelDealManager::Awake() { OfferTravelDealPopup::HandInStep(); }

bool OfferTravelDealManager::HandleConfig() {
  // Where a setting gives no value, the saved one stays. The duration has no such fallback and
  // becomes 0.
  saveData.priceType = Parse<ePriceType>(KeyDict.Get(KEY_PRICE_TYPE), true).value_or(saveData.priceType);
  saveData.price = int(Text::ToInt(KeyDict.Get(KEY_PRICE)).value_or(saveData.price));
  saveData.themeType = Parse<eThemeTravel>(KeyDict.Get(KEY_THEME_TYPE), true).value_or(saveData.themeType);
  SetDuration(Text::ToInt(KeyDict.Get(KEY_DURATION)).value_or(0));
  return OnePackOffer::HandleConfig();
}

PackOffer OfferTravelDealManager::Offer(const std::string& location) const {
  PackOffer offer = OnePackOffer::Offer(location);
  offer.sale.priceType = saveData.priceType;
  // For IAP the price from the base class stays untouched.
  if (saveData.priceType != ePriceType::IAP) offer.price = saveData.price;
  return offer;
}

void OfferTravelDealManager::SetShown() {
  // Later openings of the popup stop here and don't mark the save as changed again.
  if (saveData.canShowPopup) return;
  saveData.canShowPopup = true;
  SetDataChanged();
}

void OfferTravelDealManager::OnPackBought(const PackSale& sale) {
  OnePackOffer::OnPackBought(sale);
  DynamicLiveOpsManager::I->OnLiveOpsEventPurchase(TYPE, CurrentEventId());
}
