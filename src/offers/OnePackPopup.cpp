// OnePackPopup.cpp: puts one pack on its card.
#include "offers/OnePackPopup.h"

#include "shop/PackCard.h"

FIELDS_OF(OnePackPopup, pack)

void OnePackPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
}

void OnePackPopup::Sell(const PackOffer& offer, Action<> onPaid) {
  // Both callbacks are in place before the card gets its offer. Closing hangs on onShown, not on
  // the payment.
  pack->onPaid = std::move(onPaid);
  pack->onShown = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}
