// RewardItemBase.h: the one widget that shows a reward: its picture and how much of it. It grants nothing.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "startup/config/PrimitiveRewardInfo.h"

class CanvasGroup;
class ClipPlayer;
class Image;
class Label;

class RewardItemBase : public BaseUIComp {
  FIELDS(RewardItemBase)
  int indexCustomCoinType = -1;  // a certain picture of coins, whatever the amount
  Ref<ClipPlayer> anim;          // off until it is collected
  Ref<CanvasGroup> canvas;
  Ref<Image> imgCoin;            // a heap of coins, which is larger than other rewards
  Ref<Image> imgReward;
  Ref<Label> textAmount;
  bool useTextPrefix = true;     // "x3"
  Ref<Object> glowFx;

  // What it shows. A template says which kind it is for.
  ePrimitiveRewardType Type = ePrimitiveRewardType::Coin;
  std::optional<ePrimitiveRewardType> SecondType;
  ePrimitiveRewardAddType AddType = ePrimitiveRewardAddType::Item;
  int Amount = 0;

  virtual void SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                     std::optional<ePrimitiveRewardType> secondType = {}, bool updateImg = true);
  void SetUI(const PrimitiveRewardInfo& info) { SetUI(info.Type, info.AddType, info.Amount, info.SecondRewardType); }

  // Its scale as it is seen in a popup whose content is scaled.
  Vec3 GetScaleHasFollowScaleUI() const;
  // It is the player's now: a jump, then it is gone.
  void PlayAnimCollect(bool isDestroy, Action<> onComplete = {});

  void Awake() override;

 private:
  void ShowPicture();
};
