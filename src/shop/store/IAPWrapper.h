// IAPWrapper.h: what the game asks of an app store, whichever it is.
#pragma once
#include "engine/scene/Component.h"
#include "shop/store/SubProductInfo.h"

class IAPManager;
struct Payment;

class IAPBaseWrapper : public Component {
  FIELDS(IAPBaseWrapper)
  static inline constinit Event<const Payment&> EventOnPurchaseSucceeded;
  static inline constinit Event<const std::string&, const std::string&> EventOnPurchaseFailed;  // order, message
  static constexpr const char* OWNED = "already owned";  // such a message: nobody pays twice
  static inline constinit Event<const std::string&> EventOnPurchasePending;  // order: it will be paid later, maybe in another run
  static inline constinit Event<> EventOnIAPPackRefreshed;  // the store has told its prices

  virtual void Init(IAPManager& manager) {}
  // The store keeps the order's name with the receipt, so that whoever has ordered gets what he pays for.
  virtual void PurchaseItem(const std::string& storeId, const std::string& order) {}
  virtual bool IsBoughtPackage(const std::string& productID) const { return false; }
  virtual std::optional<SubProductInfo> Subscription() const { return {}; }  // the one that runs
  // The goods of this payment are saved. Until then the store reports it at each start.
  virtual void Confirm(const std::string& transactionId) {}
  virtual void Restore() {}
};

class PurchasePackageWrapper : public IAPBaseWrapper {
  FIELDS(PurchasePackageWrapper)
  void Init(IAPManager& manager) override;
  void PurchaseItem(const std::string& storeId, const std::string& order) override;
  bool IsBoughtPackage(const std::string& productID) const override;
  std::optional<SubProductInfo> Subscription() const override;
  void Confirm(const std::string& transactionId) override;
  void Restore() override;

 private:
  Routine CRWaitForProductUpdate();
  Ref<IAPManager> iap;
};

// Sells nothing.
class AltStoreWrapper : public IAPBaseWrapper {
  FIELDS(AltStoreWrapper)
};
