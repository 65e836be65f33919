// OnePackPopup.h: the base of popups that sell one pack. When the pack is bought and its goods have been shown, the popup
// closes by itself. It then calls the callback that it was opened with.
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

  // The first parameter is the callback.
  void Init(const MenuParams& initParams) override;

 protected:
  // Puts the pack on its card. `onPaid` is called when it is paid: statistics use it.
  void Sell(const PackOffer& offer, Action<> onPaid = {});
};
