// IAPManager.cpp: finds packs and their prices for screens, and passes purchases to the store.
#include "services/store/IAPManager.h"

#include "config/PriceConvertConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/routines/MainThread.h"
#include "framework/menus/CanvasManager.h"
#include "services/analytics/TrackingManager.h"
#include "services/store/IAPWrapper.h"
#include "services/store/Payment.h"
#include "services/store/PriceText.h"

// Finds packs and prices by static functions over one list, and carries purchases to the store and
// back. AskStore turns the name of a pack into its store id and hands it to the billing system
// that Awake has chosen. The answer comes by an event of IAPBaseWrapper, is posted to the main
// thread, and ends in one of the three functions that the subclass defines. If there are no packs,
// billingSystem stays null, and the questions to the store answer that nothing is owned.
ENUM_NAMES(eBillingSystem)
FIELDS_OF(IAPManager, BillingSystemType, _ShowSimpleLoadingScreen)

static constexpr double LOADING_TIME = 10;  // Seconds. Then the player may go on, even without the store's answer.

// ---- Packs

void IAPManager::Awake() {
  ManualSingletonMono::Awake();  // Needed even if there are no packs: this object also keeps the player's orders.
  const IAPPackages* config = PackageConfig();
  if (!config || config->Data.empty()) return;
  if (BillingSystemType == eBillingSystem::PurchasePackage) billingSystem = object->Add<PurchasePackageWrapper>();
  else if (BillingSystemType == eBillingSystem::AltStore) billingSystem = object->Add<AltStoreWrapper>();
  else Log::Error("IAPManager invalid iap system ");
  Read(*config);
}

void IAPManager::SetActivePackages(const std::vector<std::string>& storeIds) {
  // All variants are chosen before the event, so listeners never see half of the change.
  for (const std::string& id : storeIds) SellVariant(id);
  EventOnIAPPackRefreshed();
}

void IAPManager::OnIAPPackRefreshed() { EventOnIAPPackRefreshed(); }

const std::vector<PackageRef>& IAPManager::ListAllPacks() {
  // Lives as long as the program, so the returned reference stays valid even while there is no
  // manager.
  static const std::vector<PackageRef> NONE;
  if (!I) return NONE;
  std::vector<PackageRef>& packs = I->listAllPacks;
  // Filled when first asked for. While the catalogue is empty the list stays empty, and the next
  // call tries again.
  if (packs.empty())
    for (const auto& [name, variants] : I->ActivePackages()) packs.push_back(variants.currentActivePackage);
  return packs;
}

// Also null before the manager exists, since the list is empty then. The first pack with exactly
// this name is taken.
const PackageInfo* IAPManager::GetPack(const std::string& packageName) {
  for (const PackageRef& pack : ListAllPacks())
    if (pack->PackageName == packageName) return pack.get();
  return nullptr;
}

const PackageInfo* IAPManager::GetPackById(const std::string& storeId) {
  for (const PackageRef& pack : ListAllPacks())
    if (pack->StoreId() == storeId) return pack.get();
  return nullptr;
}

// ---- Prices

std::string IAPManager::GetDisplayPrice(const std::string& packageName) {
  const PackageInfo* pack = GetPack(packageName);
  // An unknown pack gives an empty text, so that no screen shows a price of 0 for it.
  return pack ? GetDisplayPrice(*pack) : "";
}

std::string IAPManager::GetDisplayPrice(const PackageInfo& info) {
  return PriceText::Spoken(info.Currency, info.Price, PriceText::Of(info));
}

std::string IAPManager::GetDisplayPrice(const std::string& currency, float amount) {
  return PriceText::Spoken(currency, amount, PriceText::Of(currency, amount));
}

double IAPManager::GetPriceConvert(const PackageInfo& info) { return PriceConvertConfig::I->GetPriceConvert(info); }

// ---- The store

void IAPManager::Start() {
  if (!billingSystem) return;
  // The listeners come before Init, because an answer or a list of prices that arrives during Init
  // would otherwise reach nobody.
  IAPBaseWrapper::EventOnPurchaseSucceeded.Add(this, &IAPManager::OnStoreSucceeded);
  IAPBaseWrapper::EventOnPurchaseFailed.Add(this, &IAPManager::OnStoreFailed);
  IAPBaseWrapper::EventOnPurchasePending.Add(this, &IAPManager::OnStorePending);
  IAPBaseWrapper::EventOnIAPPackRefreshed.Add(this, &IAPManager::OnIAPPackRefreshed);
  billingSystem->Init(*this);
}

bool IAPManager::IsBoughtPackage(const std::string& productID) const {
  return billingSystem && billingSystem->IsBoughtPackage(productID);
}

std::optional<SubProductInfo> IAPManager::Subscription() const {
  return billingSystem ? billingSystem->Subscription() : std::nullopt;
}

bool IAPManager::RestorePurchase() {
  if (!billingSystem) return false;
  billingSystem->Restore();
  // Tells only that the store was asked, not that anything was restored.
  return true;
}

// Needs a billing system and a pack that is in the catalogue; the caller has to see to both.
void IAPManager::AskStore(const std::string& packageName, const std::string& order, const std::string& purchaseLocation) {
  std::string id = ActivePackages().At(packageName).currentActivePackage->StoreId();
  TrackingManager::I->TrackIAPClick(id, purchaseLocation);
  if (_ShowSimpleLoadingScreen) {
    ShowLoadingPopup();
    // Ends the countdown of an earlier order, which would uncover the screen too soon: with orders
    // at 0 and 6 seconds, the old one would do so at 10 instead of 16.
    loading.Stop();
    loading = StartRoutine(CRAutohideLoading());
  }
  // Comes last, so that StopLoading finds the cover and its countdown however soon the store
  // answers.
  billingSystem->PurchaseItem(id, order);
}

// The store may call the next three functions on a thread of its own. They pass its answer to the main thread.
void IAPManager::OnStoreSucceeded(const Payment& payment) {
  // The payment is copied, since the reference may be gone when the main thread gets to it. `self`
  // is checked there because the manager may have been destroyed in between.
  MainThread::Post([=, self = Ref<IAPManager>(this)] {
    if (self) self->OnPurchaseSucceededEvent(payment);
  });
}

void IAPManager::OnStoreFailed(const std::string& order, const std::string& message) {
  MainThread::Post([=, self = Ref<IAPManager>(this)] {
    if (self) self->OnPurchaseFailedEvent(order, message);
  });
}

void IAPManager::OnStorePending(const std::string& order) {
  MainThread::Post([=, self = Ref<IAPManager>(this)] {
    if (self) self->OnPurchasePendingEvent(order);
  });
}

// ---- While the store is asked

void IAPManager::ShowLoadingPopup() { CanvasManager::ShowSystemLoadingPopup(true); }
void IAPManager::HideLoadingPopup() { CanvasManager::ShowSystemLoadingPopup(false); }

void IAPManager::StopLoading() {
  // Without this setting AskStore has covered nothing, and a loading popup on the screen would
  // belong to someone else.
  if (!_ShowSimpleLoadingScreen) return;
  loading.Stop();
  HideLoadingPopup();
}

Routine IAPManager::CRAutohideLoading() {
  co_await RealSeconds(LOADING_TIME);
  // Only uncovers the screen. The order isn't cancelled, and a later answer is still handled.
  HideLoadingPopup();
}
