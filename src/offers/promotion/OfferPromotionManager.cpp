#include "offers/promotion/OfferPromotionManager.h"

#include "offers/promotion/OfferPromotionPopup.h"
#include "shop/OfferMain.h"

FIELDS_OF(ConfigOfferPromotion, isPack, rewardType, amount, addType, cardId, adsChina)
FIELDS_OF(OfferPromotionManager::SaveData)
FIELDS_OF(OfferPromotionManager, saveData)

void OfferPromotionManager::Awake() { HandInGreeting<OfferPromotionPopup>(eHomeStep::Promotion); }

bool OfferPromotionManager::AreGiftsOpen() const {
  auto first = std::ranges::find(listConfig, true, &ConfigOfferPromotion::isPack);
  return first != listConfig.end() && GetClaimed(first->content);
}
