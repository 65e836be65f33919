// FestivalProgress.h: a bar that shows how many balls fill a step of the festival, with the step's prize. The home, the
// festival's popups and warnings have one.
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
  // Fills a part of the bar, from 0 to 1. `limit` is the number of balls that fill the step.
  void ShowFill(float part, int limit);
};
