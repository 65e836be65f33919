// IapBuyLiveOpsInfo.h: where a purchase comes from: which screen and which event have sold it. It is kept with the order,
// and goes into the statistics when the payment has come.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/types/Fields.h"

ENUM(eIAPLiveOpsType, EventOffer, Offer, ShopPack, Subscription, Cheat)

struct IapBuyLiveOpsInfo {
  FIELDS(IapBuyLiveOpsInfo)
  eIAPLiveOpsType type = eIAPLiveOpsType::EventOffer;
  std::string packageName, transactionId, packageId;
  std::string eventId;  // The event that sells, in its present window: a window is one run of an event, from start to end.
  eDynamicEventType eventType{};
  std::string location;       // The screen that sells.
  bool isCanTrackIAP = true;  // The purchase counts in statistics.
  Map<std::string, std::string> liveOpsTrackingInfo;
};
