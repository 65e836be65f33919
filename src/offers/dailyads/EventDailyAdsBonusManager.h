// EventDailyAdsBonusManager.h: an offer for players who haven't paid yet. Each day opens one more reward, and a video
// brings the next open one. Beside them stands a pack with a card that the player lacks. It can be bought again and again.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"

// What both tables say of a reward.
struct DailyAdsReward {
  int amount = 0;
  ePrimitiveRewardType type{};
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  PrimitiveRewardInfo Reward() const { return PrimitiveRewardInfo(type, amount, addType); }
  bool GivesAnything() const { return Reward().GivesAnything(); }
};
struct ConfigEventDailyAdsBonusRecord : DailyAdsReward {
  FIELDS(ConfigEventDailyAdsBonusRecord)
  int id = 0;  // The day's number.
};
struct ConfigEventDailyAdsBonusPackRecord : DailyAdsReward {
  FIELDS(ConfigEventDailyAdsBonusPackRecord)
  int adsChina = 0;  // The price in videos, where packs can't be bought with money. Only the first row counts.
};

class EventDailyAdsBonusManager : public DynamicEvent<EventDailyAdsBonusManager> {
  FIELDS(EventDailyAdsBonusManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "EventDailyAdsBonusSave", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_CONFIG_URL = "ConfigURL", *KEY_CONFIG_PACK_URL = "ConfigPackURL";
  // After so many days, the offer would open to players of any level. That never happens today: it runs for 8 days at a time,
  // and the days are counted anew each time.
  static constexpr int OPEN_TO_ALL = 11;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int64_t lastDateTime = -1;                     // The last day that was counted. -1: none yet.
    ValueClaimInfo checkClaimedPack;               // `value` is the number of videos that were watched for the pack.
    std::vector<ValueClaimInfo> listCheckClaimed;  // The rewards that the player has taken. `value` is the reward's id.
    int trackingIndexData = 1;                     // The next reward whose opening must be reported.
    int indexData = 2;                             // The number of open rewards.
    int day = 0;
    int cardId = -1;  // The card in the pack.
    bool isFirstRandomCard = true;
    bool needActiveUntilEndEvent = false;  // The offer has begun for this player. It stays, even if the player pays now.
    std::string packageName = "Daily Bonus Ads";
  };
  SaveData saveData;
  std::vector<ConfigEventDailyAdsBonusRecord> listConfig;
  std::vector<ConfigEventDailyAdsBonusPackRecord> listPackConfig;

  EventDailyAdsBonusManager();

  // ---- Rewards. `step` is the row's index in the table
  // The number of open rewards.
  int indexData() const { return std::clamp(saveData.indexData, 0, int(listConfig.size())); }
  // What the player took is known by its id, since designers may put in rewards, or take some out.
  bool IsTaken(int step) const;
  // The first reward that the player hasn't taken. Behind the last one if the player has taken all.
  int Next() const;
  bool IsClaimedAllList() const { return ConfigEventItemManager::AreAllClaimed(saveData.listCheckClaimed, listConfig.size()); }
  bool IsOpen(int step) const { return !IsClaimedAllList() && step == Next() && step < indexData(); }
  bool CanClaim(int step) const { return IsAvailable() && IsOpen(step); }
  // Gives the reward for a video that was watched, even if the offer has ended meanwhile. Empty if the reward isn't open.
  GivenRewards Claim(int step);
  // Chooses the card for the pack, unless there is one.
  void RandomCard();
  void AddDay(int days);

  void Awake() override;
  bool CheckUnlockCondition() const override;
  bool CheckEndCondition() const override;
  void RegisterCallback() override;
  bool HandleConfig() override;
  void PrepareAvailable() override;
  void CheckAvailable() override;
  int GetClaimableRewardCount() const override { return CanClaim(Next()); }
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string&) override { return &saveData.checkClaimedPack.value; }

 private:
  void CheckDay();
  void MarkTaken(int id);
  int DrawCard();
  void CheckTrackingIndexData();
};
