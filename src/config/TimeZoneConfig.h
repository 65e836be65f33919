// TimeZoneConfig.h: the time zones of countries. Large countries have only one here. SummerTimeConfig.h adds summer time.
#pragma once
#include "framework/core/AssetConfig.h"

struct TimeZoneConfigItem {
  FIELDS(TimeZoneConfigItem)
  std::string _lst;                    // the zone's name
  std::vector<std::string> countries;  // upper case
  int utcOffset = 0;                   // hours east of UTC
};

class TimeZoneConfig : public AssetConfig<TimeZoneConfig> {
  FIELDS(TimeZoneConfig)
  static constexpr const char* DEFAULT_ZONE = "US";  // for countries that aren't listed. The table must have it.
  Map<std::string, TimeZoneConfigItem> Data;

  int GetTimeZoneOffset(const std::string& countryCode) const;
  int GetDefaultOffset() const { return Data.At(DEFAULT_ZONE).utcOffset; }
};
