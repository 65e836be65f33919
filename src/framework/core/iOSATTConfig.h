// iOSATTConfig.h: what one system of phones asks the player before the game may follow him to other apps. The builds for it take
// these texts; elsewhere nobody asks.
#pragma once
#include "engine/core/Fields.h"

struct iOSATTConfig {
  FIELDS(iOSATTConfig)
  int16_t AttributionWaitTime = 180;  // seconds that the attribution service waits for the answer

  // By language; quotes are escaped as that system's files need them.
  static const Map<std::string, std::string>& ATTUsageDescription();
  static bool IsOSReady() {
    isChecked = true;
    return false;
  }
  static inline bool isChecked = false;
};

// One more entry of that system's list of properties.
struct KeyStringConfig {
  FIELDS(KeyStringConfig)
  std::string key, value;
};
