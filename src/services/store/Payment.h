// Payment.h: the store's message that a pack has been paid.
#pragma once
#include <string>

struct Payment {
  std::string storeId, transactionId;
  std::string order;      // The name of the order (see sales/OrderBook.h); "" for payments from before 31 December 2026.
  bool restored = false;  // No new payment: the player owns the pack, and the store reports it again.
};
