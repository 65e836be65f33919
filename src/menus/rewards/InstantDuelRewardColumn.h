// InstantDuelRewardColumn.h: a bubble that shows what a chest in a list contains. It closes at the next touch.
//
//   rewardColumn->SetUI(rewards);
//   rewardColumn->Show(chest->object);
//
// Layout: UI/Parts/RewardBubble. RankList and TrackList have such a bubble already.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/rewards/GlobalRewards.h"

class EffectScaleObj;

class InstantDuelRewardColumn : public BaseUIComp {
  FIELDS(InstantDuelRewardColumn)
  Ref<EffectScaleObj> effectScale;
  Ref<Object> panel;
  // The panel stays within this distance of its parent's middle, to either side. The bubble's tail may stand farther out.
  float edge = 420;

  void SetUI(const std::vector<PrimitiveRewardInfo>& listRewards);
  // Opens the bubble above this chest. A tap on the chest of an open bubble closes it, and calls Show again: then nothing
  // happens.
  void Show(const Object* chest);
  void LateUpdate() override;

 private:
  void KeepInside();
  GlobalRewards::Items arrayRewardItemBase;
};
