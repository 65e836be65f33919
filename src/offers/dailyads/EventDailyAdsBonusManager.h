// EventDailyAdsBonusManager.h: for who has not paid yet: each day opens one more reward, and a video brings the next one. Beside them stands
// a pack with a card that he lacks, which can be bought again and again.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

struct ConfigEventDailyAdsBonusRecord {
  FIELDS(ConfigEventDailyAdsBonusRecord)
  static constexpr bool IS_STEP = true;
  int id = 0;  // the day's number
  int amount = 0;
  ePrimitiveRewardType type{};
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  PrimitiveRewardInfo Reward() const { return PrimitiveRewardInfo(type, amount, addType); }
  bool GivesAnything() const { return Reward().GivesAnything(); }
};
struct ConfigEventDailyAdsBonusPackRecord {
  FIELDS(ConfigEventDailyAdsBonusPackRecord)
  int amount = 0;
  ePrimitiveRewardType type{};
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;  // videos that pay for it where money can't; of the first row
  PrimitiveRewardInfo Reward() const { return PrimitiveRewardInfo(type, amount, addType); }
};

class EventDailyAdsBonusManager : public DynamicEvent<EventDailyAdsBonusManager> {
  FIELDS(EventDailyAdsBonusManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "EventDailyAdsBonusSave", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_CONFIG_URL = "ConfigURL", *KEY_CONFIG_PACK_URL = "ConfigPackURL";
  static constexpr int OPEN_TO_ALL = 11;  // days after which the level does not matter any more
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int64_t lastDateTime = -1;  // when a day was counted last
    ValueClaimInfo checkClaimedPack;  // videos watched for the pack
    std::vector<ValueClaimInfo> listCheckClaimed;  // for each reward: taken, from the first on
    int trackingIndexData = 1;  // the next one to report
    int indexData = 2;  // so many are open
    int day = 0;
    int cardId = -1;  // comes with the pack
    bool isFirstRandomCard = true;
    bool needActiveUntilEndEvent = false;  // it has begun for this player, and stays when he pays
    std::string packageName = "Daily Bonus Ads";
  };
  SaveData saveData;
  std::vector<ConfigEventDailyAdsBonusRecord> listConfig;
  std::vector<ConfigEventDailyAdsBonusPackRecord> listPackConfig;

  EventDailyAdsBonusManager();

  // Rewards are called by their place in the table, from 0. So many are open, and so many taken: the next one's place.
  int indexData() const { return std::clamp(saveData.indexData, 0, int(listConfig.size())); }
  int Taken() const { return int(ConfigEventItemManager::CountClaimed(saveData.listCheckClaimed)); }
  bool IsClaimedAllList() const { return ConfigEventItemManager::AreAllClaimed(saveData.listCheckClaimed, listConfig.size()); }
  bool IsOpen(int step) const { return step == Taken() && step < indexData(); }
  bool CanClaim(int step) const { return IsAvailable() && IsOpen(step); }
  // For a video, also one that has outlasted the offer. Marks and gives; nothing when it isn't open.
  GivenRewards Claim(int step);
  void RandomCard();
  void AddDay(int days);

  void Awake() override;
  bool CheckUnlockCondition() const override;
  bool CheckEndCondition() const override;
  void RegisterCallback() override;
  bool HandleConfig() override;
  void PrepareAvailable() override;
  void CheckAvailable() override;
  int GetClaimableRewardCount() const override { return CanClaim(Taken()); }
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string&) override { return &saveData.checkClaimedPack.value; }

 private:
  void CheckDay();
  void CheckTrackingIndexData();
};
