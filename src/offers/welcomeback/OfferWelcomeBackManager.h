// OfferWelcomeBackManager.h: a player who comes back after some days away gets a gift. For one day, two packs are on sale
// then, one after the other.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"

struct ConfigOfferWelcomeBackRecord {
  FIELDS(ConfigOfferWelcomeBackRecord)
  std::string content;  // The column namePack: the pack's name in the store.
  int tagValue = 0;     // How many times more the pack holds than the shop gives for its price. Only the first row counts.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;     // The price in videos, where packs can't be bought with money.
};

class OfferWelcomeBackManager : public DynamicEvent<OfferWelcomeBackManager> {
  FIELDS(OfferWelcomeBackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferWelcomeBackSave", *KEY_CONFIG_URL = "ConfigURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int64_t saveDateWelcomeBackPack = -1;  // The player's last visit before this day, on the player's wall clock.
    int64_t visitOfThisDay = -1;           // When the player first came home on this day, on the same clock.
    int64_t dateShowWelcomeBackPack = -1;  // The end of the sale, by TimeOnline::Stopwatch. -1 before the first one.
    bool isClaimPack_1 = false, isClaimPack_2 = false;
    bool isFirstReward = true;             // The player hasn't got the gift yet.
    std::vector<ValueClaimInfo> listCheckClaimedChina;  // The videos that were watched for each pack.
  };
  SaveData saveData;
  std::vector<ConfigOfferWelcomeBackRecord> listConfig;
  bool hasShowWelcomebackPack = true;      // The packs are shown after the gift.

  OfferWelcomeBackManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  bool IsBuyAllPack() const { return saveData.isClaimPack_1 && saveData.isClaimPack_2; }
  bool isShowMain() const { return IsAvailable() && PacksTimeLeft() > 0 && !IsBuyAllPack(); }
  int OfflineTimeDay() const;
  bool HasBeenAway() const;                // The player was away long enough, by the clock that the game has now.
  bool IsReturning() const;                // The same, by the server's clock.
  // Gives the gift, once in each window. Empty if the player has it. The time of its powers begins with this call, so the
  // player starts it by a tap.
  GivenRewards ClaimGift();
  static std::vector<PrimitiveRewardInfo> GetWelcomeBackGift();
  void SetDateNow();
  void OpenPacks();                        // Puts the packs on sale for a day, unless they are.

  void Awake() override;
  bool CheckEndCondition() const override { return IsBuyAllPack(); }
  bool HandleConfig() override;
  void PrepareAvailable() override;
  void TakeOver(const SaveData& last) {
    saveData.saveDateWelcomeBackPack = last.saveDateWelcomeBackPack;
    saveData.visitOfThisDay = last.visitOfThisDay;
  }
  int64_t GetRemainTime() const override;  // While the packs are on sale, the time until their end.
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string& pack) override {
    return &ConfigEventItemManager::MarkOf(saveData.listCheckClaimedChina, pack).value;
  }

 private:
  void NoteVisit();
  int64_t PacksTimeLeft() const;
  Routine CRWatchPacks();
  RoutineHandle crWatchPacks;
};
