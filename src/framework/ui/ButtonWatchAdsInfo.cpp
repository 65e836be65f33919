/*
 * Fills in the count on an ad button and switches its whole look between usable and grey, also
 * where the layout has no text or icon.
 */
#include "framework/ui/ButtonWatchAdsInfo.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/util/SharedHelper.h"

FIELDS_OF(ButtonWatchAdsInfo, Optional(text), Optional(imgAds))

void ButtonWatchAdsInfo::UpdateAmountAds(int amount, int maxAdsValue) {
  // Amount 1 of 3 gives "1/3"; with a maximum of 1 the amount is left out and it gives "1".
  std::string number = maxAdsValue > 1 ? Text::Format("{0}/{1}", amount, maxAdsValue) : Text::Format("{0}", maxAdsValue);
  if (text && !text->term.empty()) text->SetValue("WATCH_NUM", number);
}

void ButtonWatchAdsInfo::SetBtnStatus(bool status) {
  getButton()->SetInteractable(status);
  Res<Material> look = status ? nullptr : Resources::Load<Material>("Materials/Grey");
  Get<Image>()->material = look;
  if (imgAds) imgAds->material = look;
  SetTextColor(SharedHelper::GetColorByHex(status ? "2D6A0B" : "4C4D4E"));
}

void ButtonWatchAdsInfo::SetTextColor(Color color) {
  if (text) text->SetColor(color);
}
