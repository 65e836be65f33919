// OfferDontGiveUpManager.cpp: counts how often the player gives up.
#include "offers/dontgiveup/OfferDontGiveUpManager.h"

#include "config/remote/GameRemoteConfig.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/OfferTurn.h"
#include "offers/dontgiveup/OfferDontGiveUpPopup.h"
#include "startup/GameManager.h"

FIELDS_OF(OfferDontGiveUpManager::SaveData, packageName, checkClaimedPack, counterBuyPack, numShowDict)
FIELDS_OF(OfferDontGiveUpManager, saveData)
const eDynamicEventType OfferDontGiveUpManager::TYPE = eDynamicEventType::OfferDontGiveUp;

void OfferDontGiveUpManager::Awake() { OfferDontGiveUpPopup::HandInShow(); }

// A won level sets the count back, so that losses before it no longer bring the offer closer.
void OfferDontGiveUpManager::RegisterCallback() { ListenUntilOver(GameManager::OnWin, &OfferDontGiveUpManager::OnWin); }

bool OfferDontGiveUpManager::WouldShowPopup() const {
  const GameRemoteConfig& remote = *GameRemoteConfig::I;
  const bool hasBought = saveData.checkClaimedPack.isClaimed;
  const int timesUntilOffer = hasBought ? remote.loseOfferLoopTimePurchase() : remote.loseOfferLoopTime();
  // Adds one for the giving up that is about to happen. If the limit is 3 and the count was reset
  // to -1, the first three times give 0, 1 and 2, and the fourth gives 3 and is due.
  return IsAvailable() && timesGivenUp + 1 >= timesUntilOffer && OfferTurn::MayTakeAtLevel(TYPE);
}

bool OfferDontGiveUpManager::CheckShowPopup() {
  // Must be asked before the count goes up, because WouldShowPopup already adds one itself.
  const bool isDue = WouldShowPopup();
  if (IsAvailable()) timesGivenUp++;
  // WouldShowPopup merely asks for the turn, and here it is taken. If that fails, the count is
  // kept, so the offer can be due again next time.
  if (!isDue || !OfferTurn::TakeAtLevel(TYPE)) return false;
  timesGivenUp = -1;
  return true;
}

void OfferDontGiveUpManager::OnPackBought(const PackSale& sale) {
  OnePackOffer::OnPackBought(sale);
  // At maxBuy, CheckEndCondition ends the offer and CheckUnlockCondition keeps it locked.
  saveData.counterBuyPack++;
}
