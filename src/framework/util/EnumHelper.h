// EnumHelper.h: all values of an enumeration, in ascending order.
#pragma once
#include <algorithm>

#include "engine/core/Fields.h"

namespace EnumHelper {
// Names that share a value each give an entry, so duplicates stay in the list, and Length counts
// them as well.
template <class TEnum>
std::vector<TEnum> GetValues() {
  std::vector<TEnum> values;
  for (const EnumInfo::Member& member : NamesOf(TEnum()).members) values.push_back(TEnum(member.value));
  std::stable_sort(values.begin(), values.end());
  return values;
}
template <class TEnum>
int Length() { return int(NamesOf(TEnum()).members.size()); }
// Needs an enumeration with at least one member, since back() of an empty vector is undefined. The
// same holds for Min.
template <class TEnum>
TEnum Max() { return GetValues<TEnum>().back(); }
template <class TEnum>
TEnum Min() { return GetValues<TEnum>().front(); }
}  // namespace EnumHelper
