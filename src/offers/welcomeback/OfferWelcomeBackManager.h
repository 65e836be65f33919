// OfferWelcomeBackManager.h: who comes back after some days away gets a gift, and for a day two packs, one after the other.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

struct ConfigOfferWelcomeBackRecord {
  FIELDS(ConfigOfferWelcomeBackRecord)
  std::string content;  // the column namePack: of the store
  int tagValue = 0;     // so many times what the shop gives; of the first row
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;     // videos that pay for it where money can't
};

class OfferWelcomeBackManager : public DynamicEvent<OfferWelcomeBackManager> {
  FIELDS(OfferWelcomeBackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferWelcomeBackSave", *KEY_CONFIG_URL = "ConfigURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int64_t saveDateWelcomeBackPack = -1;  // the last visit, by the player's calendar
    int64_t dateShowWelcomeBackPack = -1;  // until then the packs are there; -1 before the first time
    bool isClaimPack_1 = false, isClaimPack_2 = false;
    bool isFirstReward = true;             // the gift is still to be given
    std::vector<ValueClaimInfo> listCheckClaimedChina;  // videos watched, by pack
  };
  SaveData saveData;
  std::vector<ConfigOfferWelcomeBackRecord> listConfig;
  bool hasShowWelcomebackPack = true;      // packs follow the gift

  OfferWelcomeBackManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  bool IsBuyAllPack() const { return saveData.isClaimPack_1 && saveData.isClaimPack_2; }
  bool isShowMain() const { return IsAvailable() && PacksTimeLeft() > 0 && !IsBuyAllPack(); }
  int OfflineTimeDay() const;
  bool HasBeenAway() const;                // for long enough, by the clock that is known
  bool IsReturning() const;                // and it is the server's
  // Marks and gives it, once in each window. Nothing when he has it. Its time begins then, so he claims it himself.
  GivenRewards ClaimGift();
  static std::vector<PrimitiveRewardInfo> GetWelcomeBackGift();
  void SetDateNow();
  void OpenPacks();                        // for a day, unless they are there

  void Awake() override;
  bool CheckEndCondition() const override { return IsBuyAllPack(); }
  bool HandleConfig() override;
  void PrepareAvailable() override;
  void TakeOver(const SaveData& last) { saveData.saveDateWelcomeBackPack = last.saveDateWelcomeBackPack; }
  int64_t GetRemainTime() const override;  // of the packs, while they are there
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string& pack) override {
    return &ConfigEventItemManager::MarkOf(saveData.listCheckClaimedChina, pack).value;
  }

 private:
  int64_t PacksTimeLeft() const;
  Routine CRWatchPacks();
  RoutineHandle crWatchPacks;
};
