// OfferTeamGiftManager.h: offers three packs to players who are in a team. Each pack also brings something for every other
// member of the team. The server sends them that by mail, and tells the team who has bought it.
#pragma once
#include "offers/PackListEvent.h"

ENUM(eTeamGiftOfferType, None = -1, Gold, Silver, Bronze)

struct ConfigOfferTeamGiftRecord {
  FIELDS(ConfigOfferTeamGiftRecord)
  std::string content;  // The column offerType: Gold, Silver or Bronze.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  bool isOwner = false;  // True: the reward is for the buyer. False: for each other member of the team.
  int adsChina = 0;  // The price in videos, where packs can't be bought with money.
  std::string packageName;
};

class OfferTeamGiftManager : public PackListEvent<OfferTeamGiftManager, ConfigOfferTeamGiftRecord> {
  FIELDS(OfferTeamGiftManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OfferTeamGiftSave";
  struct SaveData : PackListSaveData {
    FIELDS(SaveData)
  };
  SaveData saveData;

  std::vector<PrimitiveRewardInfo> GetOwnerConfig(const std::string& pack) const { return RewardsOf(pack, true); }
  std::vector<PrimitiveRewardInfo> GetMemberConfig(const std::string& pack) const { return RewardsOf(pack, false); }
  // True if a pack can still be bought.
  bool IsOnSale() const { return IsAvailable() && !isClaimedAllPack(); }

  bool IsUnlocked() const override;
  bool CheckUnlockCondition() const override;
  bool CheckEndCondition() const override { return false; }  // The popup still shows what the team gets.
  void GrantPack(const PackSale& sale, const std::string& eventId) override;
  void OnPackBought(const PackSale& sale) override;
  void RegisterCallback() override;

 private:
  std::vector<PrimitiveRewardInfo> RewardsOf(const std::string& pack, bool isOwner) const;
  void OnMyTeamInfoChanged();
};
