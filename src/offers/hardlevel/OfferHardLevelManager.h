// OfferHardLevelManager.h: a pack of helpers, offered before a hard level.
#pragma once
#include "liveops/BaseLiveOpsEvent.h"

class OfferHardLevelManager : public DynamicEvent<OfferHardLevelManager, BaseLiveOpsEvent> {
  FIELDS(OfferHardLevelManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::HardLevel;
  static constexpr const char* SAVE_NAME = "OfferHardLevelSave";
  SaveData saveData;

  bool hasBuyInBoardOfPreplayPopup = false;  // for this level

  bool CheckUnlockCondition() const override { return IsUnlocked(); }
  void OnLevelsLeft() override { hasBuyInBoardOfPreplayPopup = false; }
};
