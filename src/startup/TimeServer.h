// TimeServer.h: the current date and time, by the device's clock. What is timed for the player asks TimeOnline.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/Singleton.h"

class TimeServer : public ManualSingletonMono<TimeServer> {
  FIELDS(TimeServer)
  bool IsServerTime() const { return true; }
  DateTime CurrentDateTime() const { return DateTime::UtcNow(); }
};
