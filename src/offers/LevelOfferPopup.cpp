// LevelOfferPopup.cpp: colors the popup by the difficulty of a level.
#include "offers/LevelOfferPopup.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"
#include "menus/widgets/TitleBannerItem.h"
#include "shop/PackCard.h"

FIELDS_OF(LevelOfferPopup, ribbon)

static constexpr int FIRST_HARD_DIFFICULTY = 2;

void LevelOfferPopup::Sell(const PackOffer& offer, int difficulty, Action<> onPaid) {
  GlobalLooks::I->SetDifficultBackgroundPopupImage(Get<Image>(), difficulty);
  Image* band = ribbon->Get<Image>();
  // Stored on the first call only, so that a later call for an easier level can put the layout's
  // ribbon back.
  if (!ownRibbon) ownRibbon = band->sprite;
  // Difficulties 0 and 1 keep the layout's ribbon; from 2 on GlobalLooks chooses it.
  if (difficulty < FIRST_HARD_DIFFICULTY) band->SetSprite(ownRibbon);
  else ribbon->SetBackgroundTileSpriteFollowDifficult(difficulty);
  OnePackPopup::Sell(offer, std::move(onPaid));
}
