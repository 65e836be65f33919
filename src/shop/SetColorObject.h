// SetColorObject.h: gives pictures around a title the colors that suit it. There are three sets of colors, for yellow, red
// and purple titles. Each set has one color for each picture.
#pragma once
#include "config/GlobalLooks.h"
#include "framework/ui/BaseUIComp.h"

class SetColorObject : public BaseUIComp {
  FIELDS(SetColorObject)
  std::vector<Ref<Image>> listImgBg;
  std::vector<std::string> listColorYellow, listColorRed, listColorPurple;  // Written as "#ffcb2e".

  // The banner can be given as its type, or as the difficulty of a level.
  void UpdateUI(GlobalLooks::Banner banner);
  // The yellow set is also for titles of any other color.
  const std::vector<std::string>& GetListColor(eTitleBannerType type) const;
};
