#include "offers/LevelOfferPopup.h"

#include "engine/ui/Graphic.h"
#include "menus/widgets/TitleBannerItem.h"
#include "shop/PackCard.h"

FIELDS_OF(LevelOfferPopup, ribbon, pack)

void LevelOfferPopup::Sell(const PackOffer& offer, int difficulty, Action<> onPaid) {
  GlobalInfo::I->SetDifficultBackgroundPopupImage(Get<Image>(), difficulty);
  ribbon->SetBackgroundTileSpriteFollowDifficult(difficulty);
  pack->onPaid = std::move(onPaid);
  pack->onShown = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}
