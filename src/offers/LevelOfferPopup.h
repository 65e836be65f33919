// LevelOfferPopup.h: base of the popups that sell one pack because of a level. They look as hard as it is. Who opens
// them is led on by their callback, whether something was bought or not.
#pragma once
#include "offers/OnePackPopup.h"

class Sprite;
class TitleBannerItem;

class LevelOfferPopup : public OnePackPopup {
  FIELDS(LevelOfferPopup)
  Ref<TitleBannerItem> ribbon;

 protected:
  void Sell(const PackOffer& offer, int difficulty, Action<> onPaid);

 private:
  Res<Sprite> ownRibbon;  // for levels that aren't hard
};
