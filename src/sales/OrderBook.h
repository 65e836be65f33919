// OrderBook.h: the packs that were ordered on this device, and aren't paid yet. The payment may come in a later run of the
// game, or while somebody else plays, so each order also says who has ordered.
#pragma once
#include "services/store/IapBuyLiveOpsInfo.h"
#include "services/store/PackSale.h"

struct Payment;

struct PackOrder {
  FIELDS(PackOrder)
  std::string name;  // "" in orders of games from before 31 December 2026.
  IapBuyLiveOpsInfo info;
  PackSale sale;
  std::string account;  // The account that ordered; "" for a guest, whose orders belong to everybody who plays on this device.
};

struct OrderBook {
  std::vector<PackOrder> orders;  // The newest is the last.

  void Add(PackOrder order);  // for the player of now
  // Takes out the order for which this payment was made. None if it is unknown.
  [[nodiscard]] std::optional<PackOrder> Take(const Payment& payment);
  bool Drop(const std::string& name);              // False if there is no such order.
  bool IsOfAnother(const Payment& payment) const;  // Another account has ordered what was paid.

  // ---- Who plays on this device
  void GiveToAccount();  // The account has taken over the progress of a guest, and so the guest's orders.
  void GiveToGuest();    // Nobody can sign in with the player's account again: its orders go to whoever plays on.
  void GiveToGuest(const std::string& name);  // The same for one order.
  void DropOwn();

 private:
  const PackOrder* Find(const Payment& payment) const;
};
