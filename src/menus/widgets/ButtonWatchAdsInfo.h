// ButtonWatchAdsInfo.h: a button that offers a video, with how many of its videos were watched.
#pragma once
#include "framework/ui/BaseButton.h"

class Image;
class Label;

class ButtonWatchAdsInfo : public BaseButton {
  FIELDS(ButtonWatchAdsInfo)
  Ref<Label> text;    // its term shows the number as {[WATCH_NUM]}
  Ref<Image> imgAds;

  void UpdateAmountAds(int amount, int maxAdsValue);
  // Off, it looks grey.
  void SetBtnStatus(bool status);
  void SetTextColor(Color color);
};
