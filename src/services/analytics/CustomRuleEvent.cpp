#include "services/analytics/CustomRuleEvent.h"

#include <algorithm>

#include "engine/core/Text.h"

FIELDS_OF(CustomRuleEvent, eventName, paramName, paramValue, comparisonMethod, appsflyerEventName)

static std::optional<int> ToInt32(std::string_view text) {
  std::optional<int64_t> number = Text::ToInt(Text::Trim(text));
  return number && *number == int(*number) ? std::optional(int(*number)) : std::nullopt;
}

bool CustomRuleEvent::Build() {
  if (eventName.empty() || appsflyerEventName.empty()) return false;
  if (paramName.empty() || paramValue.empty()) return true;
  constexpr const char* METHODS[] = {"", "=", ">", "<", ">=", "<=", "><", "<>"};
  size_t method = size_t(std::find(METHODS + 1, std::end(METHODS), comparisonMethod) - METHODS);
  if (method == std::size(METHODS)) return false;
  compareType = eCompareType(method);
  stringValueList = Text::Split(paramValue, ';');
  if (compareType == eCompareType::Equal) return true;
  for (const std::string& text : stringValueList) {
    std::optional<int> number = ToInt32(text);
    if (!number) return false;
    intValueList.push_back(*number);
  }
  if (compareType != eCompareType::Inside && compareType != eCompareType::Outside) return true;
  std::sort(intValueList.begin(), intValueList.end());
  return intValueList.size() == 2;
}

bool CustomRuleEvent::ProcessEvent(const TrackingValues& parameters) const {
  if (paramName.empty()) return true;
  const TrackingValue* value = parameters.Find(paramName);
  if (!value || compareType == eCompareType::None) return value != nullptr;
  std::string text = value->ToText();
  if (compareType == eCompareType::Equal) return std::ranges::count(stringValueList, text) > 0;
  std::optional<int> number = ToInt32(text);
  return number && Compare(*number);
}

bool CustomRuleEvent::Compare(int v) const {
  auto [low, high] = std::ranges::minmax(intValueList);
  switch (compareType) {
    case eCompareType::More: return v > low;
    case eCompareType::Less: return v < high;
    case eCompareType::Equal_More: return v >= low;
    case eCompareType::Equal_Less: return v <= high;
    case eCompareType::Inside: return low < v && v < high;
    case eCompareType::Outside: return v < low || v > high;
    default: return false;
  }
}
