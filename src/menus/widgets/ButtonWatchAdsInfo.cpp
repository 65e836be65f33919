/*
 * Writes the count of watched videos into the button's label and greys the button with its parts.
 * Label and ads picture are optional, so each is checked before use.
 */
#include "menus/widgets/ButtonWatchAdsInfo.h"

#include <algorithm>

#include "config/GlobalLooks.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

FIELDS_OF(ButtonWatchAdsInfo, Optional(text), Optional(imgAds))

void ButtonWatchAdsInfo::UpdateAmountAds(int amount, int maxAdsValue) {
  const bool isSingleVideo = maxAdsValue <= 1;
  // The price may have become lower than what the player has watched. Then the next video pays it.
  amount = std::min(amount, maxAdsValue - 1);
  // With a price of 3, a player who has watched 5 sees "2/3". A price of 1 shows just "1", without
  // a fraction.
  const std::string number = isSingleVideo ? std::to_string(maxAdsValue) : Text::Format("{0}/{1}", amount, maxAdsValue);
  // The number goes in as a parameter of the label's term, so a label without a term is left
  // alone.
  if (text && !text->term.empty()) text->SetValue("WATCH_NUM", number);
}

void ButtonWatchAdsInfo::SetBtnStatus(bool status) {
  getButton()->SetInteractable(status);
  Get<Image>()->material = GlobalLooks::GetMaterialButtonGray(status);
  if (imgAds) imgAds->material = GlobalLooks::GetMaterialButtonGray(status);
  SetTextColor(GlobalLooks::GetColorTextGray(status));
}

void ButtonWatchAdsInfo::SetTextColor(Color color) {
  if (text) text->SetColor(color);
}
