// OfferOnSalePackManager.h: some packs, each sold once, and a chest for who has them all.
#pragma once
#include "offers/PackListEvent.h"

struct ConfigOfferOnSalePackRecord {
  FIELDS(ConfigOfferOnSalePackRecord)
  std::string content;  // the column namePack: of the store, or "Bonus" for what is in the chest
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;     // videos that pay for it where money can't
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
  GivenRewards chest;  // given with the last pack, while its window has yet to open it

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
  static constexpr size_t ROOM = 3;  // packs in its popup
  static std::vector<std::string> PacksIn(const std::vector<ConfigOfferOnSalePackRecord>& table);
  void GiveChest();
  // While its table lacks what is in it, it stays his.
  bool TakesChest() {
    return isClaimedAllPack() && !BonusRewards().empty() && !std::exchange(saveData.checkClaimedBonus.isClaimed, true);
  }
};
