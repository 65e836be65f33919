// AttributionAnalytics.h: the service that tells which ads bring players. It gets few events, with all values as texts.
#pragma once
#include "engine/core/Event.h"
#include "services/analytics/AttributionData.h"
#include "services/analytics/IAnalytic.h"

class AttributionAnalytics : public IAnalytic {
 public:
  // It knows where the player came from.
  static inline constinit Event<const AttributionData&, const std::string&> EventOnAppResume;

  std::string UDID() const;  // empty while the service is off
  // The developer's key and the app's id; without them the service is off, and events go nowhere but into its log.
  void Init(const std::vector<std::string>& args) override;
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters) override;
  void OnConversionData(const std::string& json);
  static std::string Campaign();  // that brought the player; empty when none is known
  static std::string GetConversionData();

  // Of other games in this one.
  static void CrossPromotionImpression(const std::string& appId, const std::string& campaign);
  static void OpenStore(const std::string& appId, const std::string& campaign);
};
