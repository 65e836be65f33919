// InstantDuelRewardColumn.h: the bubble that tells what a chest in a list holds. It goes again at the next touch.
//
//   rewardColumn->SetUI(rewards);
//   rewardColumn->Show(chest->object);
//
// Layout: UI/Parts/RewardBubble; RankList and TrackList have one already.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/widgets/GlobalRewards.h"

class EffectScaleObj;

class InstantDuelRewardColumn : public BaseUIComp {
  FIELDS(InstantDuelRewardColumn)
  Ref<EffectScaleObj> effectScale;
  Ref<Object> panel;
  float edge = 420;  // so far from its parent's middle it reaches to either side; only its tail goes on

  void SetUI(const std::vector<PrimitiveRewardInfo>& listRewards);
  // Above it. A second call for it within a moment is the touch that has closed it.
  void Show(const Object* chest);
  void LateUpdate() override;

 private:
  void KeepInside();
  GlobalRewards::Items arrayRewardItemBase;
};
