// Offer7DaysPackManger.h: a pack that gives something now, and more on each day of a week on which the player comes. One of three at
// a time; when its week is over, all are there again.
#pragma once
#include "offers/PackListEvent.h"

ENUM(eOffer7DaysType, None = -1, Cute, Noble, Majestic)
ENUM(eOffer7DaysRewardType, None = -1, Now, Daily, Total)  // the last one is only shown

struct Offer7DaysPackConfig {
  FIELDS(Offer7DaysPackConfig)
  std::string content, subContent;  // the two types, no columns of their own
  std::string packageName;  // of the store
  eOffer7DaysType offerType = eOffer7DaysType::None;
  eOffer7DaysRewardType offerRewardType = eOffer7DaysRewardType::None;
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;  // videos that pay for it where money can't

  void SetData() {
    content = NameOf(offerType);
    subContent = NameOf(offerRewardType);
  }
};

class Offer7DaysPackManger : public PackListEvent<Offer7DaysPackManger, Offer7DaysPackConfig> {
  FIELDS(Offer7DaysPackManger)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "Offer7DaysPackSave";
  static constexpr int maxDaily = 6;
  using Rewards = std::vector<PrimitiveRewardInfo>;
  struct SaveData : PackListSaveData {
    FIELDS(SaveData)
    int64_t lastDateTime = -1;  // the last day that was counted
    int counterDaily = 0;  // days since it was bought
    int missedDays = 0;  // of these, those on which he did not come
    eOffer7DaysType offerType = eOffer7DaysType::None;  // whose week runs
  };
  SaveData saveData;

  // From the table of one of its windows: a week may last longer than the one that sold it.
  Rewards RewardsOf(const std::string& eventId, const std::string& pack, eOffer7DaysRewardType when) const;
  // Gives today's part of the week that runs, once a day, however long he was away; with the last one come those of the days that he
  // missed. It comes with the way home, whatever else the home has to say; `today` is what is still to be shown.
  void ClaimDay();
  Rewards today;
  void ResetAllSetting();

  void Awake() override;
  std::vector<float> GetEventProgress() const override { return ConfigEventItemManager::PartClaimed(Marks(), Packs().size()); }
  bool IsPaidAhead() const override;
  void PayOwed(const std::string& window) override;
  void GrantPack(const PackSale& sale, const std::string& eventId) override;
  void OnPackBought(const PackSale& sale) override;

 private:
  void Claim(const std::string& eventId, int days, bool isOver);
  Rewards DaysOf(const std::string& eventId, const std::string& pack, int days) const;
  void GiveAtOnce(const std::string& eventId, const std::string& pack, int days);
};
