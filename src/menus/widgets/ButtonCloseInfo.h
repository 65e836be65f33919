// ButtonCloseInfo.h: a popup's close button. Each time the popup opens, the button takes its colour and place from the title
// banner that is shown.
#pragma once
#include "framework/ui/BaseButton.h"
#include "menus/widgets/TitleBannerItem.h"

class ButtonCloseInfo : public BaseButton {
  FIELDS(ButtonCloseInfo)
  Ref<Image> imgClose;
  bool isHierarchy = false;                           // A banner whose parents are hidden doesn't count as shown.
  std::vector<Ref<TitleBannerItem>> listTitleBanner;  // The first one that is shown counts.

  Object* ImgTrans() const;
  void UpdateImgColor();
  void SetImgColorClose(eTitleBannerType titleBannerType, Object* closePos);
  void OnEnable() override;

 private:
  Routine CRFollowBanner();
};
