// MissionPassManager.h: the season pass.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "startup/config/PrimitiveRewardInfo.h"

class MissionPassManager : public DynamicEvent<MissionPassManager> {
  FIELDS(MissionPassManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::MissionPass;
  static constexpr const char* SAVE_NAME = "mission_pass_data";
  SaveData saveData;

  // Avatars and frames: does the pass offer it, and does the player have it through the pass?
  bool IsRewardUnlockPassAvailable(ePrimitiveRewardType type, int id) const { return false; }
  bool HasRewardUnlockPass(ePrimitiveRewardType type, int id) const { return false; }

  bool CheckUnlockCondition() const override;
  bool IsAvailableToCollect() const override { return false; }  // until there is a track
  void OnPreWin() override;
  eLevelLoss LostByLeaving() const override { return IsAvailableToCollect() ? eLevelLoss::Items : eLevelLoss::None; }
};
