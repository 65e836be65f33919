// PurchaseBonusManager.h: gives a bonus to players who spend money in the store. Each row of the table opens when the
// player has paid a certain amount since the bonus began. Renewals of subscriptions don't count, since nobody buys them. Where
// videos pay for packs, watched videos count instead.
//
// All amounts are in the reference currency. Only texts use the store's currency.
#pragma once
#include "config/PriceConvertConfig.h"
#include "offers/TrackOffer.h"
#include "services/analytics/TrackSourceInfo.h"

class PurchaseBonusManager : public TrackOffer<DynamicEvent<PurchaseBonusManager>, eTEarnLocation::purchase_bonus> {
  FIELDS(PurchaseBonusManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "PurchaseBonusSave", *KEY_REQUIRE_TYPE = "RequireType", *KEY_CONFIG_URL = "ConfigURL";

  struct PackInfo {
    FIELDS(PackInfo)
    int milestone = 0;           // The number of the row, from 1 on.
    float requirementMoney = 0;  // What the player must have paid since the bonus began.
    std::optional<ePrimitiveRewardType> reward1Type, reward2Type, reward3Type, reward4Type;
    int reward1Amount = 0, reward2Amount = 0, reward3Amount = 0, reward4Amount = 0;
    ePrimitiveRewardAddType reward1AddType{}, reward2AddType{}, reward3AddType{}, reward4AddType{};
    bool reward1IsRare = false, reward2IsRare = false, reward3IsRare = false, reward4IsRare = false;
    ePriceType priceType = ePriceType::IAP;  // Unused: SaveData::priceType holds for all rows.
    int price = 0;                           // The videos that the player must have watched, where videos count.

    struct Bonus {
      PrimitiveRewardInfo reward;
      bool isRare;
    };
    std::vector<Bonus> Bonuses() const;
    Rewards RewardInfos() const;
    bool GivesAnything() const { return PrimitiveRewardInfo::GiveAnything(RewardInfos()); }
  };

  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<int> claimedMilestones;      // In the order of the claims.
    float startMoney = -1;                   // What was paid, or watched, before the bonus began. -1: it hasn't begun.
    std::vector<int> passedMilestones;       // The milestones that were reached.
    ePriceType priceType = ePriceType::IAP;  // Ads: videos count. Any other value: money counts.
    bool isFinished = false;                 // Only for games from before 1 January 2027: see DynamicEvent::GetData.
  };
  SaveData saveData;
  std::vector<PackInfo> ConfigPack;

  PurchaseBonusManager();

  bool isAds() const;
  float CurMoney() const { return std::max(0.0f, Total() - saveData.startMoney); }  // What counts for the bonus.
  float MaxMoney() const { return ConfigPack.empty() ? 0 : RequirementOf(ConfigPack.back()); }
  float RequirementOf(const PackInfo& row) const { return isAds() ? float(row.price) : row.requirementMoney; }
  std::string DisplayMoney(float money) const;

  bool IsMilestoneClaimed(int milestone) const { return std::ranges::count(saveData.claimedMilestones, milestone) > 0; }
  bool IsMilestonePassed(int milestone) const { return std::ranges::count(saveData.passedMilestones, milestone) > 0; }
  std::vector<int> GetUnclaimedMilestones() const;
  // Gives the rewards of a milestone. Empty if it can't be claimed now.
  GivenRewards ClaimPack(int milestone);
  int CountOpen() const override { return int(GetUnclaimedMilestones().size()); }

  static void TestShowPurchaseBonusPopup();  // For developers.

  void Awake() override;
  void RegisterCallback() override;
  bool CheckEndCondition() const override { return !ConfigPack.empty() && saveData.claimedMilestones.size() >= ConfigPack.size(); }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override;
  bool HandleConfig() override;
  void CheckAvailable() override;

 protected:
  PackSale TakeOpen() override;

 private:
  float Total() const;  // All money that was ever paid, or all videos that were ever watched.
  bool HasSpentBefore() const;
  void FindLocalPrice();
  void OnSpent(float) { CheckEventAvailable(); }
  void OnOlderPaymentsFound(float sum);
  void BeginCount();
  void CheckPassMilestone();
  [[nodiscard]] Rewards Take(const std::vector<PackInfo>& rows, int milestone);
  std::optional<PriceConvertData> localPrice;  // The store's currency. None until the store has named it.
};
