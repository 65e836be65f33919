// SetColorObject.h: pictures that take the colour of a title: one colour for each picture, in three sets.
#pragma once
#include "config/GlobalLooks.h"
#include "framework/ui/BaseUIComp.h"

class SetColorObject : public BaseUIComp {
  FIELDS(SetColorObject)
  std::vector<Ref<Image>> listImgBg;
  std::vector<std::string> listColorYellow, listColorRed, listColorPurple;  // as "#ffcb2e"; yellow is for all other titles

  void UpdateUI(GlobalLooks::Banner banner);  // by type, or by a level's difficulty
  const std::vector<std::string>& GetListColor(eTitleBannerType type) const;
};
