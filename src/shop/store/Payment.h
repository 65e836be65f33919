// Payment.h: what the store says has been paid.
#pragma once
#include <string>

struct Payment {
  std::string storeId, transactionId;
  std::string order;      // the name that the store was asked with; payments of older games have none
  bool restored = false;  // it only comes again from an earlier purchase
};
