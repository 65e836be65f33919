/*
 * Matches a close button to the title banner that is shown, one frame after the button is enabled.
 */
#include "menus/widgets/ButtonCloseInfo.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(ButtonCloseInfo, imgClose, isHierarchy, listTitleBanner)

void ButtonCloseInfo::OnEnable() { StartRoutine(CRFollowBanner()); }
Routine ButtonCloseInfo::CRFollowBanner() {
  co_await NextFrame();  // The popup chooses its banner's colour while it opens.
  UpdateImgColor();
}

Object* ButtonCloseInfo::ImgTrans() const { return imgClose->object; }

void ButtonCloseInfo::UpdateImgColor() {
  // The list's order decides: the first shown banner ends the search. If none is shown, the button
  // keeps its colour and place.
  for (const Ref<TitleBannerItem>& banner : listTitleBanner) {
    if (!banner) continue;
    const bool isShown = isHierarchy ? banner->ActiveInTree() : banner->object->ActiveSelf();
    if (isShown) return SetImgColorClose(banner->Type(), banner->closePos);
  }
}

void ButtonCloseInfo::SetImgColorClose(eTitleBannerType titleBannerType, Object* closePos) {
  imgClose->material = GlobalLooks::I->GetMatColorButtonClose(titleBannerType);
  // A banner without a `closePos` changes only the colour.
  if (closePos) object->SetPosition(closePos->Position());
}
