// AnalyticsService.h: plays the services that collect statistics. A desktop sends nothing to anybody.
// Instead, each service is a log file, "analytics/<service>.log" in the game's data folder. It holds the
// events in the form in which the service would get them. A log of one megabyte is renamed to ".log.old" and
// replaces the one before, so only the last one to two megabytes are kept.
#pragma once
#include "framework/core/Singleton.h"

class AnalyticsService : public SingletonMono<AnalyticsService> {
  FIELDS(AnalyticsService)
  // ---- Testers and scripts can make the services fail
  bool givesId = true;  // false: InstallationId never ends.
  float idTime = 0.5f;  // seconds until it ends
  std::string failing;  // Each call to the service of this name throws.

  void Write(const std::string& service, const std::string& line);
  static std::string LogFile(const std::string& service);
  Task<std::string> InstallationId();
};
