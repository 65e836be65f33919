// CustomRuleEvent.cpp: reads a rule, and compares the values of an event with it.
#include "services/analytics/CustomRuleEvent.h"

#include <algorithm>

#include "engine/core/Text.h"

FIELDS_OF(CustomRuleEvent, eventName, paramName, paramValue, comparisonMethod, appsflyerEventName)

static std::optional<int> ToInt32(std::string_view text) {
  // Spaces around the number are allowed. A number that changes when it is cut down to int is
  // refused: 3000000000 gives nullopt instead of a wrong value.
  const std::optional<int64_t> number = Text::ToInt(Text::Trim(text));
  const bool fits = number && *number == int(*number);
  return fits ? std::optional(int(*number)) : std::nullopt;
}

// A second call would append the numbers again, and a rule with two values would then hold four
// and be refused.
bool CustomRuleEvent::Build() {
  if (eventName.empty() || appsflyerEventName.empty()) return false;
  // compareType stays None here, whatever comparisonMethod says.
  if (paramName.empty() || paramValue.empty()) return true;
  constexpr const char* METHODS[] = {"=", ">", "<", ">=", "<=", "><", "<>"};  // in the order of eCompareType, behind None
  const auto method = std::ranges::find(METHODS, comparisonMethod);
  if (method == std::end(METHODS)) return false;
  // None is 0, hence the 1: "><" has index 5 and becomes 6, which is Inside.
  compareType = eCompareType(method - std::begin(METHODS) + 1);
  stringValueList = Text::Split(paramValue, ';');
  // Equal compares texts, so its values may be words, and "1.0" doesn't equal "1".
  if (compareType == eCompareType::Equal) return true;
  for (const std::string& text : stringValueList) {
    std::optional<int> number = ToInt32(text);
    if (!number) return false;
    intValueList.push_back(*number);
  }
  const bool needsTwoValues = compareType == eCompareType::Inside || compareType == eCompareType::Outside;
  if (!needsTwoValues) return true;
  std::ranges::sort(intValueList);
  return intValueList.size() == 2;
}

bool CustomRuleEvent::ProcessEvent(const TrackingValues& parameters) const {
  if (paramName.empty()) return true;
  const TrackingValue* value = parameters.Find(paramName);
  // An event that lacks the value doesn't fit, even if nothing is compared.
  if (!value) return false;
  if (compareType == eCompareType::None) return true;
  const std::string text = value->ToText();
  if (compareType == eCompareType::Equal) return std::ranges::count(stringValueList, text) > 0;
  // A value such as "story" is no number and fits none of the methods below.
  std::optional<int> number = ToInt32(text);
  return number && Compare(*number);
}

// "More than any of the values" means more than the lowest one, and "less" means less than the highest one.
bool CustomRuleEvent::Compare(int value) const {
  // minmax needs at least one number. With "10;20", the values 10 and 20 themselves are neither
  // Inside nor Outside.
  const auto [low, high] = std::ranges::minmax(intValueList);
  switch (compareType) {
    case eCompareType::More: return value > low;
    case eCompareType::Less: return value < high;
    case eCompareType::Equal_More: return value >= low;
    case eCompareType::Equal_Less: return value <= high;
    case eCompareType::Inside: return low < value && value < high;
    case eCompareType::Outside: return value < low || value > high;
    default: return false;
  }
}
