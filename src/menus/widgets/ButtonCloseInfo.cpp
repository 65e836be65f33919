#include "menus/widgets/ButtonCloseInfo.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(ButtonCloseInfo, imgClose, isHierarchy, listTitleBanner)

// Popups dress their banner while they open.
void ButtonCloseInfo::OnEnable() { StartRoutine(CRFollowBanner()); }
Routine ButtonCloseInfo::CRFollowBanner() {
  co_await NextFrame();
  UpdateImgColor();
}

Object* ButtonCloseInfo::ImgTrans() const { return imgClose->object; }

void ButtonCloseInfo::UpdateImgColor() {
  for (const Ref<TitleBannerItem>& banner : listTitleBanner) {
    if (!banner || !(isHierarchy ? banner->ActiveInTree() : banner->object->ActiveSelf())) continue;
    return SetImgColorClose(banner->Type(), banner->closePos);
  }
}

void ButtonCloseInfo::SetImgColorClose(eTitleBannerType titleBannerType, Object* closePos) {
  imgClose->material = GlobalLooks::I->GetMatColorButtonClose(titleBannerType);
  if (closePos) object->SetPosition(closePos->Position());
}
