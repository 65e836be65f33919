// SubProductInfo.h: what the store knows of the subscription that runs. Times are UTC; "" is none.
#pragma once
#include "engine/core/Fields.h"

struct SubProductInfo {
  FIELDS(SubProductInfo)
  int number = 0;  // of its charges that this game has seen
  std::string productId, transactionId, receipt;
  std::string purchaseDate, expireDate, cancelDate;
  bool isSubscribed = false, isFreeTrial = false, isAutoRenewing = false, isExpired = false, isCancelled = false;
};
