// MaxedOutPiggyBankManager.h: a second offer for a piggy bank that is full early. In the second half of its days, it sells
// four times the coins that the pig holds. When it is bought, the pig is gone, too.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"
#include "offers/piggybank/PiggyBankManager.h"

class MaxedOutPiggyBankManager : public DynamicEvent<MaxedOutPiggyBankManager> {
  FIELDS(MaxedOutPiggyBankManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "MaxedOutPiggyBankSave", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_PRICE_TYPE = "priceType", *KEY_PRICE = "price";
  static constexpr const char* PACK_NAME = "Maxed Out";
  static constexpr int PiggyCoinMultiplier = 4;
  static constexpr int ADS_PRICE = 9;  // Videos, unless the settings name another number.
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::string cachedEventId;
    bool isClaimed = false;
    ValueClaimInfo claimedChina;  // `value` is the number of videos that were watched for it.
    bool isEndTimeWithNotBuy = false;
    std::string packageName = PACK_NAME;
    ePriceType priceType = ePriceType::IAP;
    int price = 0;
    PiggyBankState piggyBankState = PiggyBankState::None;
  };
  SaveData saveData;

  MaxedOutPiggyBankManager() { KeyDict = {{KEY_PACKAGE_NAME, ""}, {KEY_PRICE_TYPE, ""}, {KEY_PRICE, ""}}; }
  static int valueRewardCoin();
  bool canShowPopup() const { return IsUnseen(); }

  void Awake() override;
  bool CheckUnlockCondition() const override;
  bool IsUnlocked() const override { return BaseDynamicEvent::IsUnlocked() && CheckUnlockCondition(); }
  bool CheckEndCondition() const override { return saveData.isClaimed; }
  int64_t GetRemainTime() const override { return PiggyBankManager::I->GetRemainTime(); }
  bool HandleConfig() override;
  void PrepareAvailable() override { saveData.piggyBankState = PiggyBankState::Enable; }
  void OnPackBought(const PackSale&) override;
  int* AdsOf(const std::string&) override { return &saveData.claimedChina.value; }
  void TakeOver(const SaveData& last) { saveData.claimedChina.value = last.claimedChina.value; }

 private:
  void OnOtherChanged(eDynamicEventType type, bool available);
};
