// SecondaryAnalytics.h: a service for games. It gets all values of an event in one text: "level=12;won=True;".
#pragma once
#include "services/analytics/IAnalytic.h"

class SecondaryAnalytics : public IAnalytic {
 public:
  void Init(const std::vector<std::string>& args = {}) override {}
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters) override;
  static std::string ParseEventValues(const TrackingValues& parameters);
};
