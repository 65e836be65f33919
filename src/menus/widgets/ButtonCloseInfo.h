// ButtonCloseInfo.h: a close button that takes its colour and place from the title banner that is shown, each time its popup opens.
#pragma once
#include "framework/ui/BaseButton.h"
#include "menus/widgets/TitleBannerItem.h"

class ButtonCloseInfo : public BaseButton {
  FIELDS(ButtonCloseInfo)
  Ref<Image> imgClose;
  bool isHierarchy = false;  // a banner in a hidden group does not count
  std::vector<Ref<TitleBannerItem>> listTitleBanner;

  Object* ImgTrans() const;
  void UpdateImgColor();
  void SetImgColorClose(eTitleBannerType titleBannerType, Object* closePos);
  void OnEnable() override;

 private:
  Routine CRFollowBanner();
};
