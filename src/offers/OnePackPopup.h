// OnePackPopup.h: base of the popups that sell one pack. They close by themselves when what was bought has been shown, and lead on to whoever
// opened them.
//
//   void MyOfferPopup::Init(const MenuParams& initParams) {
//     OnePackPopup::Init(initParams);
//     Sell(MyOfferManager::I->Offer(identifier));
//   }
#pragma once
#include "shop/OfferPopup.h"

class PackCard;

class OnePackPopup : public OfferPopup {
  FIELDS(OnePackPopup)
  Ref<PackCard> pack;

  void Init(const MenuParams& initParams) override;  // the first parameter: what follows

 protected:
  // `onPaid` is for statistics.
  void Sell(const PackOffer& offer, Action<> onPaid = {});
};
