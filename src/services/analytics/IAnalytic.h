// IAnalytic.h: a service that collects statistics. TrackingManager sends each event to several of them.
#pragma once
#include "services/analytics/TrackingValues.h"

class IAnalytic {
 public:
  virtual ~IAnalytic() = default;
  bool InitSuccess = false;  // The service is ready.
  virtual void Init(const std::vector<std::string>& args = {}) = 0;
  virtual void TrackEvent(const std::string& eventName, const TrackingValues& parameters) = 0;
};
