// LocalAnalytics.h: when developers play in their own network, all events go to a server of theirs, and to nobody else. Two
// environment variables set it: ROLLIX_TRACKING_SUBNET, such as "192.168.7", without which it is off, and
// ROLLIX_TRACKING_SERVER.
#pragma once
#include "engine/core/Event.h"
#include "engine/routines/Routine.h"
#include "services/analytics/IAnalytic.h"

class LocalAnalytics : public Tracked, public IAnalytic {
 public:
  static inline std::string ServerPrefix;
  static inline std::string ServerPostLink = "http://127.0.0.1:51002/tracking";

  void Init(const std::vector<std::string>& args = {}) override;
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters) override;
  // Sends the waiting events one after the other. TrackingManager runs it. After ten failures
  // in a row it gives up, and this service is off.
  Routine CRPostEventThread();
  // Is the address in this network? 192.168.7.20 is in "192.168.7", but 192.168.70.2 isn't.
  static bool IsInside(const std::string& address, const std::string& prefix) { return address.starts_with(prefix + "."); }

 private:
  struct LocalEventData {
    std::string name;
    TrackingValues data;
  };
  std::string BodyOf(const LocalEventData& event, const std::string& deviceId) const;
  std::deque<LocalEventData> currentStack;  // events that wait, the oldest first
  int64_t eventCount = 0;
};
