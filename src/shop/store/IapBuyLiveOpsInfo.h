// IapBuyLiveOpsInfo.h: where a purchase comes from; it travels with it from the tap to the reports.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/core/Fields.h"

ENUM(eIAPLiveOpsType, EventOffer, Offer, ShopPack, Subscription, Cheat)

struct IapBuyLiveOpsInfo {
  FIELDS(IapBuyLiveOpsInfo)
  eIAPLiveOpsType type = eIAPLiveOpsType::EventOffer;
  std::string packageName, transactionId, packageId;
  std::string eventId;  // the window of the event that sells
  eDynamicEventType eventType{};
  std::string location;       // the screen that sells
  bool isCanTrackIAP = true;  // it counts in statistics
  Map<std::string, std::string> liveOpsTrackingInfo;
};
