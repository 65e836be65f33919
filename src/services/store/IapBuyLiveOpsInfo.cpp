/*
 * Gives the enum its names and the record its field list.
 */
#include "services/store/IapBuyLiveOpsInfo.h"

ENUM_NAMES(eIAPLiveOpsType)
FIELDS_OF(IapBuyLiveOpsInfo, type, packageName, transactionId, packageId, eventId, eventType, location, isCanTrackIAP,
          liveOpsTrackingInfo)
