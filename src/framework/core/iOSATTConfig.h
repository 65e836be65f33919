// iOSATTConfig.h: the question that one system of phones asks the player before the game may follow the player to other
// apps. Only builds for that system need these texts.
#pragma once
#include "engine/types/Fields.h"

struct iOSATTConfig {
  FIELDS(iOSATTConfig)
  int16_t AttributionWaitTime = 180;  // seconds that the attribution service waits for the answer

  // The texts by language. Quotes are escaped, as the files of that system need them.
  static const Map<std::string, std::string>& ATTUsageDescription();
  static bool IsOSReady() {
    isChecked = true;
    return false;
  }
  static inline bool isChecked = false;
};

// KeyStringConfig: another entry for that system's list of properties.
struct KeyStringConfig {
  FIELDS(KeyStringConfig)
  std::string key, value;
};
