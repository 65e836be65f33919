// IAPWrapper.h: what the game asks of an app store. There is a subclass for each store; IAPManager chooses one at the
// start.
#pragma once
#include "engine/scene/Component.h"
#include "services/store/SubProductInfo.h"

class IAPManager;
struct Payment;

class IAPBaseWrapper : public Component {
  FIELDS(IAPBaseWrapper)
  // The store's answers to PurchaseItem. The first string is always the name of the order.
  static inline constinit Event<const Payment&> EventOnPurchaseSucceeded;
  static inline constinit Event<const std::string&, const std::string&> EventOnPurchaseFailed;  // The second one is a message.
  static constexpr const char* OWNED = "already owned";  // That message, if the player owns the pack and need not pay again.
  static inline constinit Event<const std::string&> EventOnPurchasePending;  // It will be paid later, perhaps in another run.
  static inline constinit Event<> EventOnIAPPackRefreshed;                   // The store has told its prices.

  virtual void Init(IAPManager& manager) {}
  // Asks for a pack. The store keeps the name of the order with the receipt, and tells it again with the payment.
  virtual void PurchaseItem(const std::string& storeId, const std::string& order) {}
  // Whether the store has a receipt for this store id.
  virtual bool IsBoughtPackage(const std::string& productID) const { return false; }
  // The subscription that runs, if any.
  virtual std::optional<SubProductInfo> Subscription() const { return {}; }
  // Tells the store that the goods of this payment are saved. Until then it reports the payment at each start.
  virtual void Confirm(const std::string& transactionId) {}
  // Lets the store report again all that the player owns.
  virtual void Restore() {}
};

// The app store of the device (services/phone/AppStore.h).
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

// A store that sells nothing.
class AltStoreWrapper : public IAPBaseWrapper {
  FIELDS(AltStoreWrapper)
};
