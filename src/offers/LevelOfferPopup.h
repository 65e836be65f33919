// LevelOfferPopup.h: base of the popups that sell one pack because of a level. They look as hard as it is, and close by themselves when what
// was bought has been shown. Who opens them is led on by their callback, whether something was bought or not.
#pragma once
#include "shop/OfferPopup.h"

class PackCard;
class Sprite;
class TitleBannerItem;

class LevelOfferPopup : public OfferPopup {
  FIELDS(LevelOfferPopup)
  Ref<TitleBannerItem> ribbon;
  Ref<PackCard> pack;

 protected:
  // `onPaid` is for statistics.
  void Sell(const PackOffer& offer, int difficulty, Action<> onPaid);

 private:
  Res<Sprite> ownRibbon;  // for levels that aren't hard
};
