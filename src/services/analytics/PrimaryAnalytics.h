// PrimaryAnalytics.h: the service for how the game is played. Values keep their kind; players have properties.
#pragma once
#include "services/analytics/IAnalytic.h"

class PrimaryAnalytics : public IAnalytic {
 public:
  void Init(const std::vector<std::string>& args = {}) override;
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters) override;
  static void SetUserProperty(const std::string& name, const std::string& value);
};
