// EnumHelper.h: lists the values of an enumeration, in ascending order. Negative values, such as None, come last.
#pragma once
#include <algorithm>

#include "engine/types/Fields.h"

namespace EnumHelper {
template <class TEnum>
std::vector<TEnum> GetValues() {
  std::vector<TEnum> values;
  for (const EnumInfo::Member& member : NamesOf(TEnum()).members) values.push_back(TEnum(member.value));
  std::stable_sort(values.begin(), values.end(), [](TEnum a, TEnum b) { return uint32_t(a) < uint32_t(b); });
  return values;
}
template <class TEnum>
int Length() {
  return int(NamesOf(TEnum()).members.size());
}
template <class TEnum>
TEnum Max() {
  return std::ranges::max(GetValues<TEnum>());
}
template <class TEnum>
TEnum Min() {
  return std::ranges::min(GetValues<TEnum>());
}
}  // namespace EnumHelper
