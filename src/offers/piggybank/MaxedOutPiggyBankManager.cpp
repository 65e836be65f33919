// MaxedOutPiggyBankManager.cpp: the offer follows the state of the piggy bank.
#include "offers/piggybank/MaxedOutPiggyBankManager.h"

#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/Text.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/home/Home.h"
#include "offers/piggybank/MaxedOutPiggyBankPopup.h"
#include "services/store/PackSale.h"

// Ties this offer to the piggy bank, whose state, coins and time decide whether it can open.
// Visits at home and the end of the pig both lead to CheckEventAvailable, which looks at these
// conditions anew. In return, a purchase here ends the pig.
FIELDS_OF(MaxedOutPiggyBankManager::SaveData, cachedEventId, isClaimed, claimedChina, isEndTimeWithNotBuy, packageName, priceType,
          price, piggyBankState)
FIELDS_OF(MaxedOutPiggyBankManager, saveData)
const eDynamicEventType MaxedOutPiggyBankManager::TYPE = eDynamicEventType::MaxedOut;

void MaxedOutPiggyBankManager::Awake() {
  Home::OnStartPass.Add(this, &MaxedOutPiggyBankManager::CheckEventAvailable);  // The second half may have begun.
  BaseDynamicEvent::OnAvailableChanged.Add(this, &MaxedOutPiggyBankManager::OnOtherChanged);
  MaxedOutPiggyBankPopup::HandInStep();
}

void MaxedOutPiggyBankManager::OnOtherChanged(eDynamicEventType type, bool available) {
  const bool isPigGone = type == eDynamicEventType::PiggyBank && !available;
  if (!isPigGone || !IsAvailable()) return;
  saveData.isEndTimeWithNotBuy = !saveData.isClaimed;
  SetDataChanged();
  CheckEventAvailable();
}

// This multiplies the most that a pig can hold, not its present coins: a maximum of 1,000 gives
// 4,000.
int MaxedOutPiggyBankManager::valueRewardCoin() { return GameRemoteConfig::I->PiggyCoinMax() * PiggyCoinMultiplier; }

bool MaxedOutPiggyBankManager::CheckUnlockCondition() const {
  const PiggyBankManager& pig = *PiggyBankManager::I;
  const bool isPigFull = pig.saveData.piggyBankState == PiggyBankState::Enable && pig.IsFull();
  // The gate waives the wait for the second half, but not the full pig.
  return isPigFull && (pig.isHalfTime() || RemoteGates::Now().Cheat_Maxed_Out);
}

bool MaxedOutPiggyBankManager::HandleConfig() {
  PiggyBankManager::ReadPrice(KeyDict, saveData);
  return true;
}

void MaxedOutPiggyBankManager::OnPackBought(const PackSale&) {
  // This must come before the pig is ended: its end can come back through OnOtherChanged, which
  // would note an offer without a buyer.
  saveData.isClaimed = true;
  saveData.piggyBankState = PiggyBankState::Disable;
  PiggyBankManager::I->DisableEventPiggyBank();
}
