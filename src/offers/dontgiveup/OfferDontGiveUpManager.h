// OfferDontGiveUpManager.h: offers a bundle of helpers to a player who gives up after a loss. It comes only after the
// player has given up several times, and at most once a day.
#pragma once
#include "offers/OnePackOffer.h"
#include "services/analytics/TrackingEnums.h"

class OfferDontGiveUpManager : public OnePackOffer<OfferDontGiveUpManager> {
  FIELDS(OfferDontGiveUpManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferDontGiveUpSave", *PACK = "Dont Give Up Bundle";
  static constexpr eTEarnLocation REASON = eTEarnLocation::lose_offer;
  static constexpr int maxBuy = 5;  // Purchases in each window.
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::string packageName = PACK;  // The pack's name in the store.
    ValueClaimInfo checkClaimedPack;
    int counterBuyPack = 0;
    Map<int, int> numShowDict;
  };
  SaveData saveData;

  bool isMaxBuy() const { return saveData.counterBuyPack >= maxBuy; }
  // Would the offer be shown if the player gave up now?
  bool WouldShowPopup() const;
  // Counts that the player gives up. True if the offer must be shown now.
  [[nodiscard]] bool CheckShowPopup();

  void Awake() override;
  void RegisterCallback() override;
  bool CheckUnlockCondition() const override { return IsUnlocked() && !isMaxBuy(); }
  bool CheckEndCondition() const override { return isMaxBuy(); }
  void OnPackBought(const PackSale& sale) override;

 private:
  void OnWin() { timesGivenUp = -1; }
  // How often the player has given up since the last offer or won level. Both set it to -1, since the next loss doesn't count yet.
  int timesGivenUp = 0;
};
