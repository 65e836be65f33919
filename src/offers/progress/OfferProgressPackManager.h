// OfferProgressPackManager.h: a bundle that the player buys once and then unpacks by winning levels. Each step needs a
// number of wins since the offer began. Wins before the purchase count, too. When the offer ends, the player gets all that
// is left.
#pragma once
#include "offers/PackListEvent.h"
#include "offers/TrackOffer.h"

struct OfferProgressPackConfig : EventItemInfoWithReward {
  FIELDS(OfferProgressPackConfig)
  int target = 0;  // The wins that this step needs. 0: it comes with the purchase.
};

class OfferProgressPackManager
    : public TrackOffer<PackListEvent<OfferProgressPackManager, OfferProgressPackConfig>, eTEarnLocation::progress_pack_offer> {
  FIELDS(OfferProgressPackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferProgressPackSave", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_PRICE_TYPE = "priceType", *KEY_PRICE = "price";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<ValueClaimInfo> listCheckClaimed;  // The steps that the player has taken, from the first on.
    std::string packageName = "Progress Bundle";
    ePriceType priceType = ePriceType::IAP;
    int price = 0;                    // In coins or videos, as priceType says.
    ValueClaimInfo checkClaimedPack;  // Was the bundle bought, and how many videos were watched for it?
    int maxLevelPlayed = 0;           // Levels that were won since the offer began.
  };
  SaveData saveData;

  OfferProgressPackManager();

  // The first row of each group is a step.
  std::vector<OfferProgressPackConfig> Steps() const { return ConfigEventItemManager::GetListDataByDifferentType(listConfig); }
  bool isHaveBuyPack() const { return saveData.checkClaimedPack.isClaimed; }
  // The number of steps that the player has taken. This is also the index of the next one.
  int Taken() const { return int(ConfigEventItemManager::CountClaimed(Marks())); }
  // The index of the next step, or of the last one if all were taken.
  int GetDataIndexUnlock() const { return std::max(0, std::min(Taken(), int(Packs().size()) - 1)); }
  // Gives the rewards of a step. Empty if it can't be claimed now.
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
  // The player may pay a second time while the first payment is on its way. Then the second bundle is unpacked at once.
  bool Counts(const std::string& eventId) const override { return TrackOffer::Counts(eventId) && !isHaveBuyPack(); }

 private:
  void OnOtherWin();  // A win for which OnPreWin isn't called.
  std::vector<OfferProgressPackConfig> StepsOf(const std::string& eventId) const;
  bool IsReached(const OfferProgressPackConfig& step) const;  // After the offer's end, all steps count as reached.
  [[nodiscard]] Rewards Take(const std::vector<OfferProgressPackConfig>& steps, int step);
};
