// PrimaryAnalytics.h: the service that shows how the game is played. Numbers stay numbers, and players have properties, such
// as what they have paid.
#pragma once
#include "services/analytics/IAnalytic.h"

class PrimaryAnalytics : public IAnalytic {
 public:
  void Init(const std::vector<std::string>& args = {}) override;
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters) override;
  static void SetUserProperty(const std::string& name, const std::string& value);
};
