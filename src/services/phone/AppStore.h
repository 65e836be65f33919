// AppStore.h: the store in which the player pays with money. A desktop has none, so this class plays one: a page asks the
// player how each purchase ends, and no money is paid. The store remembers its purchases in a file of its own. As with a
// real store, that file stays when the player deletes the game's records.
#pragma once
#include "framework/core/Singleton.h"
#include "services/store/IAPPackages.h"

struct Payment;

class AppStore : public Singleton<AppStore> {
 public:
  struct Product {
    std::string id, name;  // The name is a term.
    eProductType type;
    double price;
  };
  static constexpr const char* MEMORY_FILE = "store.json";
  static inline std::string currency = "USD";
  static inline Action<const Payment&> OnPaid;
  static inline Action<const std::string&, const std::string&> OnFailed;  // the order, and why it failed
  static inline Action<const std::string&> OnPending;                     // the order, whose payment comes later

  // Opens the store with what the game sells. It then reports purchases by OnPaid that were paid earlier, but not confirmed:
  // the game may have ended before the player got the goods.
  void Open(std::vector<Product> products);
  const std::vector<Product>& Products() const { return products; }
  void Buy(const std::string& id, const std::string& order);
  void Confirm(const std::string& transactionId);  // The player has got the goods.
  void Restore();                                  // Reports again what the player owns.
  bool IsOwned(const std::string& id) const;  // Also if it is paid, but only reported later: nobody shall pay twice.
  bool IsSubscription(const std::string& id) const;

  // How a purchase ends. Later: it is paid, but only reported at the next start of the game. PaidOnce: the player buys a
  // subscription and cancels it at once, so that it ends after its first period.
  enum class eEnd : int { Paid, Cancelled, Failed, Later, PaidOnce };
  void End(const std::string& id, const std::string& order, eEnd end);

  struct Receipt {
    FIELDS(Receipt)
    std::string product, transaction;
    std::string order;  // the name that the game has given to the purchase
    bool confirmed = false;
    // For a subscription: its first period, in seconds of the device's clock, and whether other periods follow.
    int64_t start = 0, end = 0;
    bool renews = false;
  };
  const Receipt* Subscription() const;           // the newest subscription that runs now, or null
  static int64_t EndOf(const Receipt& receipt);  // when its present period ends
  struct Memory {
    FIELDS(Memory)
    std::vector<Receipt> receipts;  // for what the player owns, and for purchases that are not confirmed
    int sold = 0;                   // the number of the last purchase
  };

 private:
  const Product* Find(const std::string& id) const;
  bool IsValid(const Receipt& receipt) const;  // Does the player still own what was bought?
  static void Report(const Receipt& receipt, bool restored);
  void ReportAll(bool restored, const std::function<bool(const Receipt&)>& isConcerned) const;
  void ForgetUsedGoods();
  void Save(std::function<void(bool saved)> done = {});

  std::vector<Product> products;
  Memory memory;
};
