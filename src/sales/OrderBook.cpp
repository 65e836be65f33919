// OrderBook.cpp: finds the order for a payment, and knows whose it is.
#include "sales/OrderBook.h"

#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "services/store/Payment.h"

FIELDS_OF(PackOrder, name, info, sale, account)

static constexpr size_t MAX_ORDERS = 20;  // Orders that were never paid would pile up otherwise.

// The account whose progress is on this device; "" for a guest. An account that has signed in, but hasn't agreed with this
// device yet, counts as a guest: the progress here may still be somebody else's.
static std::string AccountHere() {
  const std::string account = AuthenManager::I->GetSocialId();
  return AccountCopy::I->HasAgreedWith(account) ? account : "";
}

static bool BelongsToPlayer(const PackOrder& order) { return order.account.empty() || order.account == AccountHere(); }

void OrderBook::Add(PackOrder order) {
  order.account = AccountHere();
  if (orders.size() >= MAX_ORDERS) orders.erase(orders.begin());
  orders.push_back(order);
}

// A payment names its order. Orders and payments of games from before 31 December 2026 have no name: there the pack has to be
// the same.
static bool IsFor(const PackOrder& order, const Payment& payment) {
  if (order.name != payment.order) return false;
  return !order.name.empty() || order.info.packageId == payment.storeId;
}

// Among several orders without a name, the newest of the present player counts, or else the newest of all.
const PackOrder* OrderBook::Find(const Payment& payment) const {
  const PackOrder *newest = nullptr, *newestOwn = nullptr;
  for (const PackOrder& order : orders) {
    if (!IsFor(order, payment)) continue;
    newest = &order;
    if (BelongsToPlayer(order)) newestOwn = &order;
  }
  return newestOwn ? newestOwn : newest;
}

std::optional<PackOrder> OrderBook::Take(const Payment& payment) {
  const PackOrder* found = Find(payment);
  if (!found) return std::nullopt;
  const PackOrder order = *found;
  orders.erase(orders.begin() + (found - orders.data()));
  return order;
}

bool OrderBook::Drop(const std::string& name) {
  return std::erase_if(orders, [&](const PackOrder& order) { return order.name == name; }) > 0;
}

// A restored payment belongs to everybody who uses the device's store account.
bool OrderBook::IsOfAnother(const Payment& payment) const {
  const PackOrder* order = payment.restored ? nullptr : Find(payment);
  return order && !BelongsToPlayer(*order);
}

// ---- Who plays on this device

void OrderBook::GiveToAccount() {
  for (PackOrder& order : orders)
    if (order.account.empty()) order.account = AccountHere();
}

void OrderBook::GiveToGuest() {
  for (PackOrder& order : orders)
    if (BelongsToPlayer(order)) order.account.clear();
}

void OrderBook::GiveToGuest(const std::string& name) {
  const auto order = std::ranges::find(orders, name, &PackOrder::name);
  if (order != orders.end()) order->account.clear();
}

void OrderBook::DropOwn() { std::erase_if(orders, &BelongsToPlayer); }
