// OfferHardLevelManager.h: offers a bundle of helpers before a hard level. On every second day it comes in a popup of its
// own, otherwise on the board below the level's popup. It is there from the first try of the hard level until the player
// wins a level.
#pragma once
#include "liveops/rules/BaseLiveOpsEvent.h"
#include "offers/OnePackOffer.h"
#include "services/analytics/TrackingEnums.h"

struct OfferHardLevelShowPopupInfo {
  FIELDS(OfferHardLevelShowPopupInfo)
  bool isShow = false;
  int levelIndex = 0;  // The last level for which the bundle was offered.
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
  bool hasBuyInBoardOfPreplayPopup = false;  // The bundle was bought for this level, on the board or in the popup.
  // The player has bought the bundle on a screen of the level. Purchases of an earlier level that arrive at home don't
  // count here.
  void BoughtForLevel() { hasBuyInBoardOfPreplayPopup = true; }

  // Begins to offer the bundle if this is the first try of a hard level.
  void CheckShowPopupInfo(int levelIndex, bool isLevelHard, bool isFirstTry);
  bool HasRewardConfig() const;
  bool IsOffered() const { return saveData.showPopupInfo.isShow && IsAvailable(); }

  void RegisterCallback() override;
  bool CheckUnlockCondition() const override { return IsUnlocked(); }
  bool CheckEndCondition() const override { return false; }  // It is sold again with the next hard level.
  void OnPackBought(const PackSale& sale) override;
  void OnLevelCard(int levelIndex, bool isHard, bool isFirstTry) override { CheckShowPopupInfo(levelIndex, isHard, isFirstTry); }
  bool ShowBeforeLevel(int difficulty, const Action<>& start) override;
  void OnLevelsLeft() override { hasBuyInBoardOfPreplayPopup = false; }

 private:
  void OnWin();
};
