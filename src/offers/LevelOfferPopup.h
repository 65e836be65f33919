// LevelOfferPopup.h: the base of popups that sell one pack because of a level, such as help for a hard one. The popup has
// the colors of the level's difficulty. When it closes, it calls the callback that it was opened with, whether something
// was bought or not.
#pragma once
#include "offers/OnePackPopup.h"

class Sprite;
class TitleBannerItem;

class LevelOfferPopup : public OnePackPopup {
  FIELDS(LevelOfferPopup)
  Ref<TitleBannerItem> ribbon;

 protected:
  // Sells the pack. `onPaid` is called when it is paid.
  void Sell(const PackOffer& offer, int difficulty, Action<> onPaid);

 private:
  Res<Sprite> ownRibbon;  // The ribbon of the layout, for levels that aren't hard.
};
