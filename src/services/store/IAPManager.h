// IAPManager.h: the packs that the app store sells (see PackCatalogue.h), and the way to the store. What a bought pack gives,
// and to whom, its subclass GameIAP knows. The game has one object of that class, and no other IAPManager.
//
//   const PackageInfo* pack = IAPManager::GetPack(IAPManager::PiggyBank);
//   priceText->SetText(IAPManager::GetDisplayPrice(*pack));
#pragma once
#include "framework/core/Singleton.h"
#include "services/store/PackCatalogue.h"
#include "services/store/PackNames.h"
#include "services/store/SubProductInfo.h"
#include "services/store/VideoPrices.h"

class IAPBaseWrapper;
struct Payment;

ENUM(eBillingSystem, Invalid = -1, PurchasePackage, AltStore)

class IAPManager : public ManualSingletonMono<IAPManager>, public PackCatalogue, public PackNames, public VideoPrices {
  FIELDS(IAPManager)
  static inline constinit Event<> EventOnIAPPackRefreshed;  // Prices have come, or other variants are sold now.

  // ---- Packs
  // Null if the store doesn't sell a pack of this name.
  static const PackageInfo* GetPack(const std::string& packageName);
  // The pack `usual` if there is none of the first name: tables may name packs that this store doesn't have.
  static const PackageInfo* GetPackOr(const std::string& packageName, const std::string& usual) {
    const PackageInfo* pack = GetPack(packageName);
    return pack ? pack : GetPack(usual);
  }
  static const PackageInfo* GetPackById(const std::string& storeId);
  static const std::vector<PackageRef>& ListAllPacks();

  // ---- Prices
  static std::string GetDisplayPrice(const std::string& packageName);
  static std::string GetDisplayPrice(const PackageInfo& info);
  static std::string GetDisplayPrice(const std::string& currency, float amount);
  static double GetPriceConvert(const PackageInfo& info);  // In the reference currency.

  eBillingSystem BillingSystemType = eBillingSystem::PurchasePackage;
  bool _ShowSimpleLoadingScreen = false;  // Covers the screen while the store is asked.

  virtual const IAPPackages* PackageConfig() const { return IAPPackages::I.Get(); }
  // The store id of the pack that was paid last in this run of the game, or "unknown".
  const std::string& LastIAPPack() const { return lastPackId; }

  // ---- The store
  // Whether the store has a receipt for this store id.
  bool IsBoughtPackage(const std::string& productID) const;
  // The subscription that runs, if any.
  std::optional<SubProductInfo> Subscription() const;
  // Meant to choose the variants that are sold from now on, by their store ids. Today each pack has only one variant, so this
  // only raises EventOnIAPPackRefreshed. More variants would need a change of ListAllPacks, too: it keeps its first list.
  virtual void SetActivePackages(const std::vector<std::string>& storeIds);
  // Lets the store report again all that the player owns. Returns false if there is no store.
  [[nodiscard]] bool RestorePurchase();

  virtual void OnIAPPackRefreshed();
  virtual void ShowLoadingPopup();
  virtual void HideLoadingPopup();

  void Awake() override;
  void Start() override;

 protected:
  // Asks the store for a pack. The store answers by one of the next three functions, with the same name of the order. They
  // are called on the main thread, a frame later or more.
  void AskStore(const std::string& packageName, const std::string& order, const std::string& purchaseLocation);
  virtual void OnPurchaseSucceededEvent(const Payment& payment) = 0;
  virtual void OnPurchaseFailedEvent(const std::string& order, const std::string& message) = 0;
  virtual void OnPurchasePendingEvent(const std::string& order) = 0;  // The payment will take its time, perhaps days.
  // Uncovers the screen, since the store has answered.
  void StopLoading();

  Ref<IAPBaseWrapper> billingSystem;
  std::string lastPackId = "unknown";

 private:
  void OnStoreSucceeded(const Payment& payment);
  void OnStorePending(const std::string& order);
  void OnStoreFailed(const std::string& order, const std::string& message);
  Routine CRAutohideLoading();

  std::vector<PackageRef> listAllPacks;  // See ListAllPacks, which fills it.
  RoutineHandle loading;
};
