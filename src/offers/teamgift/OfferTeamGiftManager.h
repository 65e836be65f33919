// OfferTeamGiftManager.h: three packs for who is in a team. Each also brings something for every mate: the server gives them that by
// mail, and tells the team who has bought it.
#pragma once
#include "offers/PackListEvent.h"

ENUM(eTeamGiftOfferType, None = -1, Gold, Silver, Bronze)

struct ConfigOfferTeamGiftRecord {
  FIELDS(ConfigOfferTeamGiftRecord)
  std::string content;  // the column offerType: Gold, Silver or Bronze
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  bool isOwner = false;  // for the buyer; else for each of his mates
  int adsChina = 0;  // videos that pay for it where money can't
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
  // Something can still be bought.
  bool IsOnSale() const { return IsAvailable() && !isClaimedAllPack(); }

  bool IsUnlocked() const override;
  bool CheckUnlockCondition() const override;
  bool CheckEndCondition() const override { return false; }  // the mates' gifts stay in sight
  void GrantPack(const PackSale& sale, const std::string& eventId) override;
  void OnPackBought(const PackSale& sale) override;
  void RegisterCallback() override;

 private:
  std::vector<PrimitiveRewardInfo> RewardsOf(const std::string& pack, bool isOwner) const;
  void OnMyTeamInfoChanged();
};
