// ButtonWatchAdsInfo.h: a button that offers to watch videos. It shows how many of them the player has watched.
#pragma once
#include "framework/ui/BaseButton.h"

class Image;
class Label;

class ButtonWatchAdsInfo : public BaseButton {
  FIELDS(ButtonWatchAdsInfo)
  Ref<Label> text;  // Its term has the parameter {[WATCH_NUM]} for the number.
  Ref<Image> imgAds;

  void UpdateAmountAds(int amount, int maxAdsValue);
  // Switches the button on, or off: then it is grey.
  void SetBtnStatus(bool status);
  void SetTextColor(Color color);
};
