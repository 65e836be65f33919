// IAPWrapper.cpp: connects the catalogue of packs with the device's app store.
#include "services/store/IAPWrapper.h"

#include "engine/core/DateTime.h"
#include "engine/data/Json.h"
#include "services/phone/AppStore.h"
#include "services/store/IAPManager.h"

// Passes the game's requests on to AppStore, and sends the store's answers out again as the static
// events of IAPBaseWrapper. Init has to come first: it keeps the manager that the price routine
// needs, connects the three callbacks and hands over the list of products. The prices arrive
// later, by a routine that looks for them once a second.
FIELDS_OF(IAPBaseWrapper)
FIELDS_OF(PurchasePackageWrapper)
FIELDS_OF(AltStoreWrapper)

void PurchasePackageWrapper::Init(IAPManager& manager) {
  iap = &manager;
  // The callbacks are set before Open, so that an answer given while the store opens already finds
  // its listener.
  AppStore::OnPaid = Do(this, [](const Payment& payment) { EventOnPurchaseSucceeded(payment); });
  AppStore::OnFailed = Do(this,
                          [](const std::string& order, const std::string& message) { EventOnPurchaseFailed(order, message); });
  AppStore::OnPending = Do(this, [](const std::string& order) { EventOnPurchasePending(order); });
  std::vector<AppStore::Product> products;
  // A pack without a title still gets a term: "Piggy Bank" becomes "Piggy Bank_Name".
  for (const PackageInfo& pack : manager.PackageConfig()->CurrentData())
    products.push_back({pack.StoreId(), pack.Title.empty() ? pack.PackageName + "_Name" : pack.Title, pack.Type, pack.Price});
  StartRoutine(CRWaitForProductUpdate());
  AppStore::I->Open(std::move(products));
}

// Takes over the store's prices as soon as the store has told them.
Routine PurchasePackageWrapper::CRWaitForProductUpdate() {
  while (AppStore::I->Products().empty()) co_await RealSeconds(1);
  // A price of 0 is skipped, so that it can't replace one that is already known.
  for (const AppStore::Product& product : AppStore::I->Products())
    if (product.price > 0) iap->UpdatePrice(product.id, product.price, AppStore::I->currency);
  EventOnIAPPackRefreshed();
}

void PurchasePackageWrapper::PurchaseItem(const std::string& storeId, const std::string& order) {
  AppStore::I->Buy(storeId, order);
}
bool PurchasePackageWrapper::IsBoughtPackage(const std::string& productID) const { return AppStore::I->IsOwned(productID); }

std::optional<SubProductInfo> PurchasePackageWrapper::Subscription() const {
  const AppStore::Receipt* receipt = AppStore::I->Subscription();
  if (!receipt) return {};
  auto text = [](int64_t seconds) { return DateTime::FromSeconds(double(seconds)).Format(); };
  SubProductInfo info;
  info.productId = receipt->product;
  info.transactionId = receipt->transaction;
  info.receipt = Json::Write(*receipt);
  info.purchaseDate = text(receipt->start);
  info.expireDate = text(AppStore::EndOf(*receipt));
  info.isSubscribed = true;
  info.isAutoRenewing = receipt->renews;
  // Cancelled means only that it won't renew. The receipt is still there, so isSubscribed stays
  // true beside it.
  info.isCancelled = !receipt->renews;
  if (info.isCancelled) info.cancelDate = info.purchaseDate;
  return info;
}

void PurchasePackageWrapper::Confirm(const std::string& transactionId) { AppStore::I->Confirm(transactionId); }
void PurchasePackageWrapper::Restore() { AppStore::I->Restore(); }
