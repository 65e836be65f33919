// AttributionAnalytics.h: the service that finds out which ads bring players to the game. It gets only a few events, whose
// values are all sent as texts.
#pragma once
#include "engine/core/Event.h"
#include "services/analytics/AttributionData.h"
#include "services/analytics/IAnalytic.h"

class AttributionAnalytics : public IAnalytic {
 public:
  // The service has told through which ad the player found the game.
  static inline constinit Event<const AttributionData&, const std::string&> EventOnAppResume;

  std::string UDID() const;  // The service knows the player by this id. It is empty while the service is off.
  // The arguments are the developer's key and the app's id. If one is missing, the service
  // stays off, and events only go into its log.
  void Init(const std::vector<std::string>& args) override;
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters) override;
  void OnConversionData(const std::string& json);
  static std::string Campaign();  // the ad campaign that brought the player, or "" if none is known
  static std::string GetConversionData();

  // The player has seen an advertisement for another game, or tapped it, which opens the store.
  static void CrossPromotionImpression(const std::string& appId, const std::string& campaign);
  static void OpenStore(const std::string& appId, const std::string& campaign);
};
