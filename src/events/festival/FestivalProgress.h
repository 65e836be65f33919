// FestivalProgress.h: how many balls fill a step of the festival, and what it gives: on the home, in popups, in warnings.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BannerRewardItem;
class Image;
class Label;

class FestivalProgress : public BaseUIComp {
  FIELDS(FestivalProgress)
  Ref<Image> ImgTarget, FillScore;
  Ref<Label> TextScore;
  Ref<BannerRewardItem> CurrentReward;

  void Show(int milestone, int score);
  // A part of the step; the number is that of whole balls.
  void ShowFill(float part, int limit);
};
