// TimeZoneConfig.cpp: finds the time zone of a country.
#include "config/TimeZoneConfig.h"

#include "engine/core/Text.h"
#include "engine/routines/Routine.h"

FIELDS_OF(TimeZoneConfigItem, _lst, countries, utcOffset)
FIELDS_OF(TimeZoneConfig, Data)

int TimeZoneConfig::GetTimeZoneOffset(const std::string& countryCode) const {
  // The zones list countries in upper case, so "de" has to become "DE" before the search. An empty
  // code matches no zone and gets the default zone's offset.
  std::string code = Text::Upper(countryCode);
  for (const auto& [key, zone] : Data)
    if (!code.empty() && std::ranges::find(zone.countries, code) != zone.countries.end()) return zone.utcOffset;
  return GetDefaultOffset();
}
