// IAnalytic.h: a service that events are sent to.
#pragma once
#include "services/analytics/TrackingValues.h"

class IAnalytic {
 public:
  virtual ~IAnalytic() = default;
  bool InitSuccess = false;
  virtual void Init(const std::vector<std::string>& args = {}) = 0;
  virtual void TrackEvent(const std::string& eventName, const TrackingValues& parameters) = 0;
};
