// LocalAnalytics.h: on the developers' own network all events go to a server of theirs, and to nobody else. In developers'
// runs only; the settings come from the environment: ROLLIX_TRACKING_SUBNET ("192.168.7"; off when empty) and
// ROLLIX_TRACKING_SERVER.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "services/analytics/IAnalytic.h"

class LocalAnalytics : public Tracked, public IAnalytic {
 public:
  static inline std::string ServerPrefix;
  static inline std::string ServerPostLink = "http://127.0.0.1:51002/tracking";

  void Init(const std::vector<std::string>& args = {}) override;
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters) override;
  // Sends what waits, one after another. Belongs to the manager.
  Routine CRPostEventThread();
  // "192.168.7" holds 192.168.7.20, but not 192.168.70.2.
  static bool IsInside(const std::string& address, const std::string& prefix) { return address.starts_with(prefix + "."); }

 private:
  struct LocalEventData {
    std::string name;
    TrackingValues data;
  };
  std::string BodyOf(const LocalEventData& event, const std::string& deviceId) const;
  std::deque<LocalEventData> currentStack;
  int64_t eventCount = 0;
};
