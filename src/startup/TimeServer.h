// TimeServer.h: the current date and time by the device's clock, which the player can change. What depends on the right time
// asks TimeOnline instead.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/Singleton.h"

class TimeServer : public ManualSingletonMono<TimeServer> {
  FIELDS(TimeServer)
  bool IsServerTime() const { return true; }  // It is the device's time all the same. Nothing asks this.
  DateTime CurrentDateTime() const { return DateTime::UtcNow(); }
};
