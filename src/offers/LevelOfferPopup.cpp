#include "offers/LevelOfferPopup.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"
#include "menus/widgets/TitleBannerItem.h"
#include "shop/PackCard.h"

FIELDS_OF(LevelOfferPopup, ribbon)

static constexpr int HARD = 2;  // and above

void LevelOfferPopup::Sell(const PackOffer& offer, int difficulty, Action<> onPaid) {
  GlobalLooks::I->SetDifficultBackgroundPopupImage(Get<Image>(), difficulty);
  Image* band = ribbon->Get<Image>();
  if (!ownRibbon) ownRibbon = band->sprite;
  if (difficulty < HARD) band->SetSprite(ownRibbon);
  else ribbon->SetBackgroundTileSpriteFollowDifficult(difficulty);
  OnePackPopup::Sell(offer, std::move(onPaid));
}
