// AppStore.h: the store of this device. A desktop has none, so a sheet asks the player how each purchase ends. The store's
// memory is a file of its own, which no save of the game touches. It stays when a player deletes his data.
#pragma once
#include "framework/core/Singleton.h"
#include "shop/store/IAPPackages.h"

struct Payment;

class AppStore : public Singleton<AppStore> {
 public:
  struct Product {
    std::string id, name;  // the name is a term
    eProductType type;
    double price;
  };
  static constexpr const char* MEMORY_FILE = "store.json";
  static inline std::string currency = "USD";
  static inline Action<const Payment&> OnPaid;
  static inline Action<const std::string&, const std::string&> OnFailed;  // order, message
  static inline Action<const std::string&> OnPending;                     // order: the payment is on its way

  // Reports what was paid, but never confirmed.
  void Open(std::vector<Product> products);
  const std::vector<Product>& Products() const { return products; }
  void Buy(const std::string& id, const std::string& order);
  void Confirm(const std::string& transactionId);
  void Restore();
  bool IsOwned(const std::string& id) const;
  bool IsSubscription(const std::string& id) const;

  // How a purchase ends. `Later`: paid, but reported only at the next start. `PaidOnce`: a subscription that is cancelled at
  // once, and ends after its first period.
  enum class eEnd : int { Paid, Cancelled, Failed, Later, PaidOnce };
  void End(const std::string& id, const std::string& order, eEnd end);

  struct Receipt {
    FIELDS(Receipt)
    std::string product, transaction;
    std::string order;  // its name, as the game has told it
    bool confirmed = false;
    int64_t start = 0, end = 0;  // of a subscription's first period, by the device's clock
    bool renews = false;
  };
  const Receipt* Subscription() const;  // the newest one that runs, or none
  static int64_t EndOf(const Receipt& receipt);  // of the period that runs
  struct Memory {
    FIELDS(Memory)
    std::vector<Receipt> receipts;  // of what is owned, and of all that is unconfirmed
    int sold = 0;
  };

 private:
  const Product* Find(const std::string& id) const;
  bool IsValid(const Receipt& receipt) const;
  static void Report(const Receipt& receipt, bool restored);
  void Save(std::function<void(bool saved)> done = {});

  std::vector<Product> products;
  Memory memory;
};
