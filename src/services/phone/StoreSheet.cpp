#include "services/phone/StoreSheet.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "services/phone/AppStore.h"

FIELDS_OF(StoreSheet, product, price, answers, once)
METHODS_OF(StoreSheet, OnBuy, OnBuyOnce, OnCancel, OnFail, OnLater)

void StoreSheet::Init(const MenuParams& initParams) {
  id = initParams.Get<std::string>(0);
  product->SetTerm(initParams.Get<std::string>(1));
  price->SetText(initParams.Get<std::string>(2));
  once->SetActive(AppStore::I->IsSubscription(id));
  PhoneSheet::Init(initParams);
  StartRoutine(CRListen());
}

Routine StoreSheet::CRListen() {
  answers->interactable = false;
  co_await RealSeconds(DEAF);
  answers->interactable = true;
}

static Action<> Ending(const std::string& id, AppStore::eEnd end) {
  return Do(AppStore::I.Get(), [=] { AppStore::I->End(id, end); });
}

void StoreSheet::OnBuy() { Close(Ending(id, AppStore::eEnd::Paid)); }
void StoreSheet::OnBuyOnce() { Close(Ending(id, AppStore::eEnd::PaidOnce)); }
void StoreSheet::OnCancel() { Close(Ending(id, AppStore::eEnd::Cancelled)); }
void StoreSheet::OnFail() { Close(Ending(id, AppStore::eEnd::Failed)); }
void StoreSheet::OnLater() { Close(Ending(id, AppStore::eEnd::Later)); }
void StoreSheet::OnClosedByOthers() { AppStore::I->End(id, AppStore::eEnd::Cancelled); }
