/*
 * Gives the purchase's origin and its kinds the names they are stored under.
 */
#include "shop/store/IapBuyLiveOpsInfo.h"

NAMES_OF(eIAPLiveOpsType, EventOffer, Offer, ShopPack, Subscription, Cheat)
FIELDS_OF(IapBuyLiveOpsInfo, type, packageName, transactionId, packageId, eventId, eventType, location, isCanTrackIAP,
          liveOpsTrackingInfo)
