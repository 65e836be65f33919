// IAPManager.cpp: builds the catalogue from the table of packs, keeps the store's prices in it, and passes purchases to the
// store.
#include "shop/store/IAPManager.h"

#include <cmath>

#include "config/PriceConvertConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "framework/ui/CanvasManager.h"
#include "services/analytics/TrackingManager.h"
#include "shop/store/IAPWrapper.h"
#include "shop/store/Payment.h"
#include "shop/store/PriceText.h"
#include "startup/GameManager.h"

ENUM_NAMES(eBillingSystem)
FIELDS_OF(IapConfigExt, Key, Count)
FIELDS_OF(IAPSimplePrice, p, c)
FIELDS_OF(IAPManager, BillingSystemType, _ShowSimpleLoadingScreen)

static constexpr double LOADING_TIME = 10;  // Seconds. Then the player may go on, even without the store's answer.

// ---- Variants

void ActivePackageInfo::SetPackageList(const std::string& defaultPackageIdentifier, const std::vector<PackageRef>& newList) {
  defaultPackage = defaultPackageIdentifier;
  packageList.Clear();
  for (const PackageRef& pack : newList) packageList.Set(pack->StoreId(), pack);
  // Has to come last, because it looks the id up in the list that was just filled.
  SetActivePackage(defaultPackageIdentifier);
}

void ActivePackageInfo::SetActivePackage(const std::string& id) {
  // An unknown id changes nothing, so the variant that was active stays active. GetPack,
  // GetPackById and AskStore use this pointer without a test for null.
  if (PackageRef pack = packageList.Get(id)) currentActivePackage = pack;
}

// ---- The catalogue

static std::string StorePrice(const PackageInfo& pack) {
  // A price of 4.99 becomes "$4.99" in USD, but "4.99 EUR" in euros.
  return pack.Currency == "USD" ? Text::Format("${0}", pack.Price) : Text::Format("{0} {1}", pack.Price, pack.Currency);
}

// Builds two copies of each pack. defaultPackages keeps the configured price, while
// currentPackages takes the store's. The variants in activePackages share their objects with
// currentPackages, so a price changed there shows up in both.
void IAPManager::Awake() {
  ManualSingletonMono::Awake();  // Needed even if there are no packs: this object also keeps the player's orders.
  const IAPPackages* config = PackageConfig();
  // Without packs billingSystem stays null, which is why Start, IsBoughtPackage, Subscription and
  // RestorePurchase test for it.
  if (!config || config->Data.empty()) return;
  if (BillingSystemType == eBillingSystem::PurchasePackage) billingSystem = object->Add<PurchasePackageWrapper>();
  else if (BillingSystemType == eBillingSystem::AltStore) billingSystem = object->Add<AltStoreWrapper>();
  else Log::Error("IAPManager invalid iap system ");

  Map<std::string, std::vector<PackageRef>> groups;  // By store id.
  for (const PackageInfo& configured : config->Data) {
    auto pack = std::make_shared<PackageInfo>(configured);
    pack->DisplayPrice = Text::Format("{0} {1}", pack->Price, pack->Currency);
    defaultPackages.Set(pack->PackageName, pack);
    // Has to be an object of its own: sharing it would let the store's prices overwrite the
    // configured ones.
    auto current = std::make_shared<PackageInfo>(*pack);
    // Until the store answers, the price that it told in an earlier run holds.
    IAPSimplePrice lastPrice;
    // The key is the store id, the same one under which UpdatePrice writes.
    Guarded("a stored price", [&] { Json::Read(Preferences::GetText(pack->StoreId()), lastPrice); });
    // An empty currency counts as no stored price, and the configured one stays.
    if (!lastPrice.c.empty()) {
      current->Price = lastPrice.p;
      current->Currency = lastPrice.c;
      current->DisplayPrice = Text::Format("{0} {1}", lastPrice.p, lastPrice.c);
    }
    currentPackages.Set(pack->PackageName, current);
    packageIdToPackageNameMapping.Set(pack->StoreId(), pack->PackageName);
    groups[pack->StoreId()].push_back(current);
  }
  // Runs after the loop above because SetPackageList replaces the whole list of variants, so each
  // group must be complete by then.
  for (const auto& [storeId, packs] : groups) {
    std::string name = packageIdToPackageNameMapping.Get(storeId);
    packageIdToGroupPackageNameMapping.Set(storeId, name);
    activePackages[name].SetPackageList(storeId, packs);
  }
}

// Goes from store id to name to pack. defaultPackage chooses the configured price instead of the
// store's latest. The result is null for an unknown id; otherwise the manager still owns the pack.
const PackageInfo* IAPManager::PackageIdentifierToPackageInfo(const std::string& id, bool defaultPackage) const {
  const std::string* name = packageIdToPackageNameMapping.Find(id);
  if (!name) return nullptr;
  const Map<std::string, PackageRef>& packages = defaultPackage ? defaultPackages : currentPackages;
  return packages.Get(*name).get();
}

const ActivePackageInfo* IAPManager::PackageIdentifierToActivePackage(const std::string& id) const {
  const std::string* name = packageIdToPackageNameMapping.Find(id);
  return name ? activePackages.Find(*name) : nullptr;
}

std::string IAPManager::GroupName(const PackageInfo& pack) const {
  // A store id without a group falls back to the pack's own name.
  return packageIdToGroupPackageNameMapping.Get(pack.StoreId(), pack.PackageName);
}

// Changes the shared pack in place, so lists that already hold it see the new price. It doesn't
// raise EventOnIAPPackRefreshed; that is left to SetActivePackages or OnIAPPackRefreshed.
void IAPManager::UpdatePrice(const std::string& identifier, double newPrice, const std::string& newCurrency) {
  const std::string* name = packageIdToPackageNameMapping.Find(identifier);
  if (!name) return;
  // Awake enters the name in both maps together, so a name found above has a pack here.
  PackageInfo& pack = *currentPackages.At(*name);
  pack.Price = newPrice;
  pack.Currency = newCurrency;
  pack.DisplayPrice = StorePrice(pack);
  IAPSimplePrice price;
  price.p = newPrice;
  price.c = newCurrency;
  // Awake reads this at the next start, to show the price before the store answers.
  Preferences::SetText(identifier, Json::Write(price));
}

// The store id of a variant contains the name of its pack.
void IAPManager::SetActivePackages(const std::vector<std::string>& storeIds) {
  for (const std::string& id : storeIds)
    for (auto& [name, variants] : activePackages)
      if (Text::Contains(id, name)) {
        variants.SetActivePackage(id);
        // The first pack whose name occurs in the id takes it, and no other pack is tried for that
        // id.
        break;
      }
  // Raised once after all ids, even if no variant changed. EvaluateUserManager recounts the
  // payments on it, so the prices should be up to date by then.
  EventOnIAPPackRefreshed();
}

void IAPManager::OnIAPPackRefreshed() { EventOnIAPPackRefreshed(); }

// ---- Packs by name

const std::vector<PackageRef>& IAPManager::ListAllPacks() {
  static const std::vector<PackageRef> NONE;
  // Before the manager exists the list is empty, so GetPack and GetPackById return null instead of
  // failing.
  if (!I) return NONE;
  std::vector<PackageRef>& packs = I->listAllPacks;
  // Filled on first use and then kept. Later price changes still show, because the entries are the
  // shared packs and not copies.
  if (packs.empty())
    for (const auto& [name, variants] : I->ActivePackages()) packs.push_back(variants.currentActivePackage);
  return packs;
}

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

void IAPManager::InitPack() {
  // Drops the earlier video counts as well. UpdateIapConfigExt fills in only entries that exist,
  // so it has to run after this.
  IapConfigExt.clear();
  for (const PackageInfo& pack : IAPPackages::I->CurrentData()) IapConfigExt.emplace_back().Key = pack.PackageName;
}

void IAPManager::UpdateIapConfigExt(const Map<std::string, int>& adsCounts) {
  // The type needs its leading colons because the member list has the same name. Packs that
  // adsCounts doesn't mention keep their count, and keys without a pack are ignored.
  for (::IapConfigExt& pack : IapConfigExt)
    if (const int* count = adsCounts.Find(pack.Key)) pack.Count = *count;
}

// The result 0 means that the pack isn't sold for videos, not that it is free.
int IAPManager::VideoPrice(const PackageInfo* pack) {
  if (!pack) return 0;
  const auto byServer = std::ranges::find(IapConfigExt, pack->PackageName, &::IapConfigExt::Key);
  // A count of 0 is no price either, so such a pack goes on to the rule below.
  if (byServer != IapConfigExt.end() && byServer->Count > 0) return byServer->Count;

  // In China all packs are paid with videos, except those that would cost too many. The tables of offers ask for as many
  // videos a dollar.
  if (!GameManager::IsChina) return 0;
  constexpr int VIDEOS_PER_DOLLAR = 6, MOST_VIDEOS = 120;
  // A price of 4.99 gives 29.94, so 30 videos. 19.99 gives 119.94, which rounds to 120 and is just
  // allowed; 20.99 gives 126, too many, and the result is 0.
  const auto videos = int(std::lround(GetPriceConvert(*pack) * VIDEOS_PER_DOLLAR));
  return videos <= MOST_VIDEOS ? videos : 0;
}

bool IAPManager::IsIAPOfferAds(const std::string& packName) { return GameRemoteConfig::I->IsIAPOfferAds(packName); }

// ---- Prices

std::string IAPManager::GetDisplayPrice(const std::string& packageName) {
  const PackageInfo* pack = GetPack(packageName);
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
  // The handlers are added before Init, so that an answer given during Init isn't missed.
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
  // True says only that the store was asked, not that anything was restored.
  return true;
}

// packageName has to be a key of activePackages, the kind of name that GroupName returns for a
// grouped pack, and a billing system must exist: neither is checked here.
void IAPManager::AskStore(const std::string& packageName, const std::string& order, const std::string& purchaseLocation) {
  std::string id = activePackages.At(packageName).currentActivePackage->StoreId();
  TrackingManager::I->TrackIAPClick(id, purchaseLocation);
  if (_ShowSimpleLoadingScreen) {
    ShowLoadingPopup();
    // Ends the countdown of an earlier purchase, which would otherwise hide the popup of this one
    // too soon.
    loading.Stop();
    loading = StartRoutine(CRAutohideLoading());
  }
  // Comes after the popup and its countdown are set up, so that even an immediate answer finds
  // them in place.
  billingSystem->PurchaseItem(id, order);
}

// The store may call the next three functions on a thread of its own. They pass its answer to the main thread.
void IAPManager::OnStoreSucceeded(const Payment& payment) {
  // The payment is captured as a copy, since the store's reference may be gone when the main
  // thread gets to it. The manager may be gone by then too, hence the test of self.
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
  // AskStore shows no popup with this setting off, so there is none to hide.
  if (!_ShowSimpleLoadingScreen) return;
  // A countdown left running could later hide a loading popup that was opened for something else.
  loading.Stop();
  HideLoadingPopup();
}

Routine IAPManager::CRAutohideLoading() {
  // Running out of time only uncovers the screen. The purchase isn't cancelled, and a late answer
  // still arrives through the handlers above.
  co_await RealSeconds(LOADING_TIME);
  HideLoadingPopup();
}
