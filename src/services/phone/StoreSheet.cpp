// StoreSheet.cpp: each button ends the purchase in its own way.
#include "services/phone/StoreSheet.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

FIELDS_OF(StoreSheet, product, price, answers, once)
METHODS_OF(StoreSheet, OnBuy, OnBuyOnce, OnCancel, OnFail, OnLater)

void StoreSheet::Init(const MenuParams& initParams) {
  id = initParams.Get<std::string>(0);
  order = initParams.Get<std::string>(1);
  product->SetTerm(initParams.Get<std::string>(2));
  price->SetText(initParams.Get<std::string>(3));
  once->SetActive(AppStore::I->IsSubscription(id));
  PhoneSheet::Init(initParams);
  StartRoutine(CRListen());
}

Routine StoreSheet::CRListen() {
  answers->interactable = false;
  // Counts real seconds, because the sheet has just paused the game.
  co_await RealSeconds(DEAF_SECONDS);
  answers->interactable = true;
}

// The action copies the id and the order and is bound to the store, so it needs nothing from the
// sheet once it is made.
Action<> StoreSheet::Ending(AppStore::eEnd end) const {
  return Do(AppStore::I.Get(), [id = id, order = order, end] { AppStore::I->End(id, order, end); });
}

void StoreSheet::OnBuy() { Close(Ending(AppStore::eEnd::Paid)); }
void StoreSheet::OnBuyOnce() { Close(Ending(AppStore::eEnd::PaidOnce)); }
void StoreSheet::OnCancel() { Close(Ending(AppStore::eEnd::Cancelled)); }
void StoreSheet::OnFail() { Close(Ending(AppStore::eEnd::Failed)); }
void StoreSheet::OnLater() { Close(Ending(AppStore::eEnd::Later)); }
// Runs the action directly, since Close isn't involved here. The order then fails as "cancelled",
// and the game isn't left waiting for an end.
void StoreSheet::OnClosedByOthers() { Ending(AppStore::eEnd::Cancelled)(); }
