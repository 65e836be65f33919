// SummerTimeConfig.h: in which countries clocks are set forward in summer, and when.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/AssetConfig.h"

// Summer time begins and ends on a Sunday. In the south of the world it lasts over New Year.
struct SummerTimeItem {
  FIELDS(SummerTimeItem)
  std::vector<std::string> countries;  // upper case
  Int2 from, to;  // x: the month, or 0 if there is no summer time. y: which of its Sundays; 5 is the last one
  bool Holds(DateTime winterTime) const;  // Is it summer time then?
};

class SummerTimeConfig : public AssetConfig<SummerTimeConfig> {
  FIELDS(SummerTimeConfig)
  std::vector<SummerTimeItem> Data;
  SummerTimeItem Of(const std::string& countryCode) const;
  // `isSummer` tells for any day whether a time zone has summer time. This returns a country whose summer time is most like
  // that in the given year, or "" if the zone has none.
  std::string CountryLike(int year, const std::function<bool(DateTime)>& isSummer) const;
};
