// OfferHardLevelManager.h: a bundle of helpers before a hard level: on every second day in a popup of its own, else on the board below
// its card. It is there from the first try on, until a level is won.
#pragma once
#include "liveops/BaseLiveOpsEvent.h"
#include "offers/OnePackOffer.h"
#include "services/analytics/TrackingEnums.h"

struct OfferHardLevelShowPopupInfo {
  FIELDS(OfferHardLevelShowPopupInfo)
  bool isShow = false;
  int levelIndex = 0;  // the last one that it was offered for
};

class OfferHardLevelManager : public OnePackOffer<OfferHardLevelManager, BaseLiveOpsEvent> {
  FIELDS(OfferHardLevelManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferHardLevelSave", *PACK = "Hard Level Bundle";
  static constexpr eTEarnLocation REASON = eTEarnLocation::hard_offer;
  struct SaveData : BaseLiveOpsEventSaveData {
    FIELDS(SaveData)
    OfferHardLevelShowPopupInfo showPopupInfo;
    Map<int, int> numShowDict;
  };
  SaveData saveData;
  bool hasBuyInBoardOfPreplayPopup = false;  // or in the popup after it: for this level
  void BoughtForLevel();

  void CheckShowPopupInfo(int levelIndex, bool isLevelHard, bool isFirstTry);
  bool HasRewardConfig() const;
  bool IsOffered() const { return saveData.showPopupInfo.isShow && IsAvailable(); }

  void RegisterCallback() override;
  bool CheckUnlockCondition() const override { return IsUnlocked(); }
  bool CheckEndCondition() const override { return false; }  // it is sold again with the next hard level
  void OnPackBought(const PackSale& sale) override;
  void OnLevelCard(int levelIndex, bool isHard, bool isFirstTry) override { CheckShowPopupInfo(levelIndex, isHard, isFirstTry); }
  bool ShowBeforeLevel(int difficulty, const Action<>& start) override;
  void OnLevelsLeft() override { hasBuyInBoardOfPreplayPopup = false; }

 private:
  void OnWin();
};
