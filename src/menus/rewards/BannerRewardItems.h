// BannerRewardItems.h: the widgets that show rewards on banners.
#pragma once
#include "menus/rewards/RewardItemBase.h"

// BannerRewardItem: has a picture for double festival time.
class BannerRewardItem : public RewardItemBase {
  FIELDS(BannerRewardItem)
  Ref<Object> imgDouble;

 protected:
  void ShowReward(bool updateImg) override;
};

// BannerDoubleRewardItem: shows two rewards at once.
class BannerDoubleRewardItem : public RewardItemBase {
  FIELDS(BannerDoubleRewardItem)

 protected:
  void ShowReward(bool updateImg) override;
};
