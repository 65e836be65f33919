// OfferOnSalePackManager.h: an offer of up to three packs, each sold once. A player who has bought all of them also gets a
// chest.
#pragma once
#include "offers/PackListEvent.h"

struct ConfigOfferOnSalePackRecord {
  FIELDS(ConfigOfferOnSalePackRecord)
  std::string content;  // The column namePack: the pack's name in the store, or "Bonus" for the chest.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;     // The price in videos, where packs can't be bought with money.
};

struct EventSlip;

class OfferOnSalePackManager : public PackListEvent<OfferOnSalePackManager, ConfigOfferOnSalePackRecord> {
  FIELDS(OfferOnSalePackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferOnSalePackSave", *BONUS = "Bonus";
  struct SaveData : PackListSaveData {
    FIELDS(SaveData)
    PackClaimInfo checkClaimedBonus{BONUS};
  };
  SaveData saveData;
  GivenRewards chest;  // What the chest gave with the last pack. The popup still has to show it.

  std::vector<PrimitiveRewardInfo> BonusRewards() const { return GetRewards(RowsOf(BONUS)); }
  int CountBought() const { return int(std::min(ConfigEventItemManager::CountClaimed(Marks()), Packs().size())); }

  void Awake() override;
  std::vector<std::string> Packs() const override { return PacksIn(listConfig); }
  bool CheckEndCondition() const override { return isClaimedAllPack() || saveData.checkClaimedBonus.isClaimed; }
  EventSlip Problem() const;
  void OnRunning() override;
  void PayOwed(const std::string& window) override;
  void GrantPack(const PackSale& sale, const std::string& eventId) override;
  void OnPackBought(const PackSale& sale) override;

 private:
  static constexpr size_t ROOM = 3;  // The popup has room for so many packs.
  static std::vector<std::string> PacksIn(const std::vector<ConfigOfferOnSalePackRecord>& table);
  void GiveChest();
  [[nodiscard]] bool TryMarkChest();
};
