// AnalyticsService.h: the analytics services of this device. A desktop sends nothing to anybody: each service is a log that a
// person can read, "analytics/<service>.log" in the game's data folder, with every event in exactly the form that it gets.
#pragma once
#include "framework/core/Singleton.h"

class AnalyticsService : public SingletonMono<AnalyticsService> {
  FIELDS(AnalyticsService)
  // ---- How well they work, for scripts and testers
  bool givesId = true;     // else the installation's id never comes
  float idTime = 0.5f;     // seconds until it does
  std::string failing;     // this service ends every call with an error

  void Write(const std::string& service, const std::string& line);
  static std::string LogFile(const std::string& service);
  Task<std::string> InstallationId();
};
