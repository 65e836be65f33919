// OfferHardLevelManager.cpp: decides from when until when the bundle is offered.
#include "offers/hardlevel/OfferHardLevelManager.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "menus/greeting/OfferTurn.h"
#include "offers/hardlevel/OfferHardLevelPopup.h"
#include "startup/GameManager.h"

FIELDS_OF(OfferHardLevelShowPopupInfo, isShow, levelIndex)
FIELDS_OF(OfferHardLevelManager::SaveData, showPopupInfo, numShowDict)
FIELDS_OF(OfferHardLevelManager, saveData)
const eDynamicEventType OfferHardLevelManager::TYPE = eDynamicEventType::HardLevel;

void OfferHardLevelManager::RegisterCallback() { ListenUntilOver(GameManager::OnWin, &OfferHardLevelManager::OnWin); }

void OfferHardLevelManager::CheckShowPopupInfo(int levelIndex, bool isLevelHard, bool isFirstTry) {
  OfferHardLevelShowPopupInfo& info = saveData.showPopupInfo;
  // A running offer isn't replaced by one for another level. The index outlives the win that ends
  // an offer, so the same level doesn't start it again. As it begins at 0, a new save gets no
  // offer for index 0.
  const bool isOfferedAlready = info.isShow || info.levelIndex == levelIndex;
  if (!IsAvailable() || !isLevelHard || !isFirstTry || isOfferedAlready) return;
  info = {true, levelIndex};
  SetDataChanged();
}

bool OfferHardLevelManager::HasRewardConfig() const {
  // One row with a type and an amount above 0 is enough. The popup asks for this, while the board
  // only needs a list that isn't empty.
  return std::ranges::any_of(listConfig, [](const EventItemInfoWithReward& row) {
    return row.rewardType != ePrimitiveRewardType::None && row.amount > 0;
  });
}

bool OfferHardLevelManager::ShowBeforeLevel(int difficulty, const Action<>& start) {
  return OfferHardLevelPopup::ShowBefore(difficulty, start);
}

// A win of whichever level ends the offer, not just of the hard one. Only isShow is cleared, since
// CheckShowPopupInfo still needs levelIndex.
void OfferHardLevelManager::OnWin() {
  if (!saveData.showPopupInfo.isShow) return;
  saveData.showPopupInfo.isShow = false;
  SetDataChanged();
}

void OfferHardLevelManager::OnPackBought(const PackSale& sale) {
  // Buying leaves isShow as it is. What hides the popup after a purchase is the flag that
  // BoughtForLevel sets.
  OnePackOffer::OnPackBought(sale);
  OfferTurn::NoteBought(TYPE);
  DynamicLiveOpsManager::I->OnLiveOpsEventPurchase(TYPE, CurrentEventId());
}
