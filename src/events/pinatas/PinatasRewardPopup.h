// PinatasRewardPopup.h: two blows hit the piñata, then it bursts and shows the rewards. A tap before that skips the blows.
#pragma once
#include "menus/rewards/BurstPopup.h"

class PinatasRewardPopup : public BurstPopup {
  FIELDS(PinatasRewardPopup)
  static constexpr const char* identifier = "Popup/PinatasRewardPopup";
  Ref<Object> whole, burst;  // The piñata before and after it bursts.
  void HandleSafeChoice() override;

 protected:
  void Open() override;
  void PlayOpenSound() override;

 private:
  Routine CROpen();
  void Burst();
};
