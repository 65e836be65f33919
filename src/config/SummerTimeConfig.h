// SummerTimeConfig.h: where and when clocks show one hour more than in winter.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/AssetConfig.h"

// Between two Sundays; in the south over New Year.
struct SummerTimeItem {
  FIELDS(SummerTimeItem)
  std::vector<std::string> countries;  // upper case
  Int2 from, to;  // the month, and which of its Sundays; 5 is the last one. Never: 0
  bool Holds(DateTime winterTime) const;
};

class SummerTimeConfig : public AssetConfig<SummerTimeConfig> {
  FIELDS(SummerTimeConfig)
  std::vector<SummerTimeItem> Data;
  SummerTimeItem Of(const std::string& countryCode) const;
  // One whose summer is most like that of a zone in this year; "" where that has none.
  std::string CountryLike(int year, const std::function<bool(DateTime)>& isSummer) const;
};
