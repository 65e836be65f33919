/*
 * Lists the fields of a subscription report, which is written out as JSON.
 */
#include "services/store/SubProductInfo.h"

FIELDS_OF(SubProductInfo, number, productId, transactionId, receipt, purchaseDate, expireDate, cancelDate, isSubscribed,
          isFreeTrial, isAutoRenewing, isExpired, isCancelled)
