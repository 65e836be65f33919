// OfferProgressPackManager.h: a bundle that is bought once and then unpacked by winning levels: step after step, each when the player has
// won so many since the offer began. Wins before the purchase count, too. What is left when the offer ends comes as a gift.
#pragma once
#include "offers/PackListEvent.h"
#include "offers/TrackOffer.h"

struct OfferProgressPackConfig : EventItemInfoWithReward {
  FIELDS(OfferProgressPackConfig)
  static constexpr bool IS_STEP = true;
  int target = 0;  // won levels since the start; 0: at once
};

class OfferProgressPackManager
    : public TrackOffer<PackListEvent<OfferProgressPackManager, OfferProgressPackConfig>, eTEarnLocation::progress_pack_offer> {
  FIELDS(OfferProgressPackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferProgressPackSave", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_PRICE_TYPE = "priceType", *KEY_PRICE = "price";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<ValueClaimInfo> listCheckClaimed;  // for each step: taken, from the first on
    std::string packageName = "Progress Bundle";
    ePriceType priceType = ePriceType::IAP;
    int price = 0;  // coins, or videos
    ValueClaimInfo checkClaimedPack;  // bought, and the videos watched for it
    int maxLevelPlayed = 0;  // levels won while the offer was there
  };
  SaveData saveData;

  OfferProgressPackManager();

  // One step for each group of rows: its first row.
  std::vector<OfferProgressPackConfig> Steps() const { return ConfigEventItemManager::GetListDataByDifferentType(listConfig); }
  bool isHaveBuyPack() const { return saveData.checkClaimedPack.isClaimed; }
  int Taken() const { return int(ConfigEventItemManager::CountClaimed(Marks())); }  // so many steps: the next one's index
  int GetDataIndexUnlock() const { return std::max(0, std::min(Taken(), int(Packs().size()) - 1)); }  // the last one's at the end
  // Marks and gives; nothing when it can't be claimed.
  GivenRewards Claim(int step);
  int CountOpen() const override;

  void Awake() override;
  bool IsUnlocked() const override { return CheckUnlockCondition(); }
  bool IsPaidAhead() const override { return isHaveBuyPack(); }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override { return ConfigEventItemManager::PartClaimed(Marks(), Packs().size()); }
  bool HandleConfig() override;
  void OnPreWin() override;
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string&) override { return &saveData.checkClaimedPack.value; }

 protected:
  PackSale TakeOpen() override;
  PackSale OpenedBy(const PackSale&, const std::string& eventId) const override {
    return {.rewards = GetRewards(StepsOf(eventId))};
  }
  // Paid a second time, while the first payment took its time, it is unpacked at once.
  bool Counts(const std::string& eventId) const override { return TrackOffer::Counts(eventId) && !isHaveBuyPack(); }

 private:
  void OnOtherWin();  // of which events hear nothing else
  std::vector<OfferProgressPackConfig> StepsOf(const std::string& eventId) const;
  bool IsReached(const OfferProgressPackConfig& step) const;  // after the offer's end each one is
  Rewards Take(const std::vector<OfferProgressPackConfig>& steps, int step);
};
