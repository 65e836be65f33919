// IAPManager.h: the catalogue of packs with the store's own prices, and the way to the store. What a bought pack gives, and to
// whom, is the matter of GameIAP, which is the one instance.
//
//   const PackageInfo* pack = IAPManager::GetPack(IAPManager::PiggyBank);
//   priceText->SetText(IAPManager::GetDisplayPrice(*pack));
#pragma once
#include "framework/core/Singleton.h"
#include "shop/store/IAPPackages.h"
#include "shop/store/PackNames.h"
#include "shop/store/SubProductInfo.h"

class IAPBaseWrapper;
struct Payment;

ENUM(eBillingSystem, Invalid = -1, PurchasePackage, AltStore)

using PackageRef = std::shared_ptr<PackageInfo>;

// A pack with its variants in the store; one of them is sold at a time.
struct ActivePackageInfo {
  PackageRef currentActivePackage;
  std::string defaultPackage;
  Map<std::string, PackageRef> packageList;  // by store id

  void SetPackageList(const std::string& defaultPackageIdentifier, const std::vector<PackageRef>& newList);
  void SetActivePackage(const std::string& id);
};

// The last price that the store told, kept for the next start.
struct IAPSimplePrice {
  FIELDS(IAPSimplePrice)
  double p = 0;
  std::string c;  // currency
};

struct IapConfigExt {
  FIELDS(IapConfigExt)
  std::string Key;  // name of a pack
  int Count = 0;    // of ads
};

class IAPManager : public ManualSingletonMono<IAPManager>, public PackNames {
  FIELDS(IAPManager)
  static inline constinit Event<> EventOnIAPPackRefreshed;  // prices have come, or other variants are sold

  // ---- Packs by name
  // None when the store does not sell it.
  static const PackageInfo* GetPack(const std::string& packageName);
  // Tables may name packs that this store doesn't have.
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
  static double GetPriceConvert(const PackageInfo& info);  // in the reference currency

  // ---- Packs that watched ads can buy, and how many
  static bool IsIAPOfferAds(const std::string& packName);
  static int VideoPrice(const PackageInfo* pack);  // in videos; 0: it isn't sold for them
  static void UpdateIapConfigExt(const Map<std::string, int>& adsCounts);
  static void InitPack();
  static inline std::vector<::IapConfigExt> IapConfigExt;

  eBillingSystem BillingSystemType = eBillingSystem::PurchasePackage;
  bool _ShowSimpleLoadingScreen = false;  // while the store is asked

  virtual const IAPPackages* PackageConfig() const { return IAPPackages::I.Get(); }
  // By store id; none when it is unknown. As it was configured, or as it is sold.
  const PackageInfo* PackageIdentifierToPackageInfo(const std::string& id, bool defaultPackage) const;
  const ActivePackageInfo* PackageIdentifierToActivePackage(const std::string& id) const;
  const Map<std::string, ActivePackageInfo>& ActivePackages() const { return activePackages; }  // by pack name
  const Map<std::string, PackageRef>& DefaultPackages() const { return defaultPackages; }
  const std::string& LastIAPPack() const { return lastPackId; }

  bool IsBoughtPackage(const std::string& productID) const;  // the store has a receipt
  std::optional<SubProductInfo> Subscription() const;        // the one that runs, or none
  virtual void UpdatePrice(const std::string& identifier, double newPrice, const std::string& newCurrency);
  // The variants to be sold, by store id.
  virtual void SetActivePackages(const std::vector<std::string>& storeIds);
  // What the player owns is reported again. False without a store.
  bool RestorePurchase();

  virtual void OnIAPPackRefreshed();
  virtual void ShowLoadingPopup();
  virtual void HideLoadingPopup();

  void Awake() override;
  void Start() override;

 protected:
  // Asks the store for a pack, by an order's name that it tells again with its answer: one of these, on the main thread, a frame later.
  void AskStore(const std::string& packageName, const std::string& order, const std::string& purchaseLocation);
  virtual void OnPurchaseSucceededEvent(const Payment& payment) = 0;
  virtual void OnPurchaseFailedEvent(const std::string& order, const std::string& message) = 0;
  virtual void OnPurchasePendingEvent(const std::string& order) = 0;  // no answer in sight: the seller is free again
  // The name by which the pack is reported: that of its variants.
  std::string GroupName(const PackageInfo& pack) const;
  void StopLoading();

  Ref<IAPBaseWrapper> billingSystem;
  std::string lastPackId = "unknown";

 private:
  void OnStoreSucceeded(const Payment& payment);
  void OnStorePending(const std::string& order);
  void OnStoreFailed(const std::string& order, const std::string& message);
  Routine CRAutohideLoading();

  Map<std::string, std::string> packageIdToPackageNameMapping, packageIdToGroupPackageNameMapping;
  Map<std::string, PackageRef> defaultPackages, currentPackages;  // by pack name
  Map<std::string, ActivePackageInfo> activePackages;
  std::vector<PackageRef> listAllPacks;  // as they are sold
  RoutineHandle loading;
};
