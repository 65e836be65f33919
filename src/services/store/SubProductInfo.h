// SubProductInfo.h: what the store tells of the subscription that runs. Times are texts in UTC; "" means that there is
// none.
#pragma once
#include "engine/types/Fields.h"

struct SubProductInfo {
  FIELDS(SubProductInfo)
  int number = 0;  // How many charges this game has seen.
  std::string productId, transactionId, receipt;
  std::string purchaseDate, expireDate, cancelDate;
  bool isSubscribed = false, isFreeTrial = false, isAutoRenewing = false, isExpired = false, isCancelled = false;
};
