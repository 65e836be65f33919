// OfferDontGiveUpManager.h: a little help for who gives up a lost level; at every third time, once a day.
#pragma once
#include "offers/OnePackOffer.h"
#include "services/analytics/TrackingEnums.h"

class OfferDontGiveUpManager : public OnePackOffer<OfferDontGiveUpManager> {
  FIELDS(OfferDontGiveUpManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferDontGiveUpSave", *PACK = "Dont Give Up Bundle";
  static constexpr eTEarnLocation REASON = eTEarnLocation::lose_offer;
  static constexpr int maxBuy = 5;  // in each window
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::string packageName = PACK;  // of the store
    ValueClaimInfo checkClaimedPack;
    int counterBuyPack = 0;
    Map<int, int> numShowDict;
  };
  SaveData saveData;

  bool isMaxBuy() const { return saveData.counterBuyPack >= maxBuy; }
  // The player gives up once more: is it time to offer something?
  bool CheckShowPopup();

  void Awake() override;
  void RegisterCallback() override;
  bool CheckUnlockCondition() const override { return IsUnlocked() && !isMaxBuy(); }
  bool CheckEndCondition() const override { return isMaxBuy(); }
  void OnPackBought(const PackSale& sale) override;

 private:
  void OnWin() { counterLoop = -1; }
  int counterLoop = 0;  // times given up since the last offer or won level
};
