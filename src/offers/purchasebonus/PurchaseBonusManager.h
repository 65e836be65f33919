// PurchaseBonusManager.h: something on top for who spends: each row opens once he has paid so much in the store since the bonus began,
// or has watched so many videos.
//
// All amounts are in the reference currency; only texts are in the store's.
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
    int milestone = 0;  // from 1, in their order
    float requirementMoney = 0;  // paid since the start
    std::optional<ePrimitiveRewardType> reward1Type, reward2Type, reward3Type, reward4Type;
    int reward1Amount = 0, reward2Amount = 0, reward3Amount = 0, reward4Amount = 0;
    ePrimitiveRewardAddType reward1AddType{}, reward2AddType{}, reward3AddType{}, reward4AddType{};
    bool reward1IsRare = false, reward2IsRare = false, reward3IsRare = false, reward4IsRare = false;
    ePriceType priceType = ePriceType::IAP;  // not used: it is one for all rows
    int price = 0;  // videos watched since the start, where these count

    Rewards RewardInfos(std::vector<bool>* isRare = nullptr) const;
    bool GivesAnything() const { return PrimitiveRewardInfo::GiveAnything(RewardInfos()); }
  };

  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<int> claimedMilestones;  // in the order of the claims
    float startMoney = -1;  // paid, or watched, before the bonus began; -1 until then
    std::vector<int> passedMilestones;  // reached
    ePriceType priceType = ePriceType::IAP;  // Ads: videos count; else money
    bool isFinished = false;  // for older games: see DynamicEvent
  };
  SaveData saveData;
  std::vector<PackInfo> ConfigPack;

  PurchaseBonusManager();

  bool isAds() const;
  float CurMoney() const { return std::max(0.0f, Total() - saveData.startMoney); }  // since the start
  float MaxMoney() const { return ConfigPack.empty() ? 0 : RequirementOf(ConfigPack.back()); }
  float RequirementOf(const PackInfo& row) const { return isAds() ? float(row.price) : row.requirementMoney; }
  std::string DisplayMoney(float money) const;

  bool IsMilestoneClaimed(int milestone) const { return std::ranges::count(saveData.claimedMilestones, milestone) > 0; }
  bool IsMilestonePassed(int milestone) const { return std::ranges::count(saveData.passedMilestones, milestone) > 0; }
  std::vector<int> GetUnclaimedMilestones() const;
  // Marks and gives; nothing when it can't be claimed.
  GivenRewards ClaimPack(int milestone);
  int CountOpen() const override { return int(GetUnclaimedMilestones().size()); }

  static void TestShowPurchaseBonusPopup();  // for developers

  void Awake() override;
  void RegisterCallback() override;
  bool CheckEndCondition() const override { return !ConfigPack.empty() && saveData.claimedMilestones.size() >= ConfigPack.size(); }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override;
  bool HandleConfig() override;
  void PrepareAvailable() override;
  void CheckAvailable() override;

 protected:
  PackSale TakeOpen() override;

 private:
  float Total() const;  // ever
  bool HasBegunToSpend();
  void OnSpent(float) { CheckEventAvailable(); }
  void CheckPassMilestone();
  Rewards Take(const std::vector<PackInfo>& rows, int milestone);
  std::optional<PriceConvertData> localPrice;  // the store's currency
};
