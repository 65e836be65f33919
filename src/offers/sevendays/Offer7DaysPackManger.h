// Offer7DaysPackManger.h: offers three packs, of which the player can buy one at a time. It gives something at once, and
// more on each day of the following week. When the week is over, all three are on sale again. The misspelled name of this
// class stays, since prefabs use it.
#pragma once
#include "offers/PackListEvent.h"

ENUM(eOffer7DaysType, None = -1, Cute, Noble, Majestic)
// When a reward of the pack comes. Total is only shown: it says what the whole week brings.
ENUM(eOffer7DaysRewardType, None = -1, Now, Daily, Total)

struct Offer7DaysPackConfig {
  FIELDS(Offer7DaysPackConfig)
  std::string content, subContent;  // The names of the two types below. SetData fills them in.
  std::string packageName;  // The pack's name in the store.
  eOffer7DaysType offerType = eOffer7DaysType::None;
  eOffer7DaysRewardType offerRewardType = eOffer7DaysRewardType::None;
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;  // The price in videos, where packs can't be bought with money.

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
    int64_t lastDateTime = -1;                          // The last day that was counted.
    int counterDaily = 0;                               // Days since the purchase.
    int missedDays = 0;                                 // Those of them on which the player didn't come.
    eOffer7DaysType offerType = eOffer7DaysType::None;  // The pack whose week is running.
  };
  SaveData saveData;

  // What the pack gives at this time, by the table of this window. A week may last longer than the window that sold it.
  Rewards RewardsOf(const std::string& eventId, const std::string& pack, eOffer7DaysRewardType when) const;
  // Gives today's reward of the running week, once a day. Days that the player missed are made up for on the last day. This
  // happens with each way home, and `today` keeps the rewards until the home has shown them.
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
