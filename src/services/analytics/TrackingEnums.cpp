/*
 * Holds the names of the statistics enums, and extends those of eTEarnLocation at run time with
 * words for dynamic events.
 */
#include "services/analytics/TrackingEnums.h"

#include "config/LiveOpsEnums.h"
#include "engine/core/Text.h"

ENUM_NAMES(eTResource)
ENUM_NAMES(eTLocationType)
ENUM_NAMES(eTSpendReason)

// "MyBells" becomes "event_my_bells".
static std::string WordOf(const std::string& kind) {
  // A run of capitals stays one word: "VIPPass" gives "event_vippass".
  std::string word = "event";
  for (size_t i = 0; i < kind.size(); i++) {
    const bool beginsWord = i == 0 || (isupper(kind[i]) && !isupper(kind[i - 1]));
    word += (beginsWord ? "_" : "") + std::string(1, char(tolower(kind[i])));
  }
  return word;
}

const EnumInfo& NamesOf(eTEarnLocation) {
  static const EnumInfo all = [] {
    EnumInfo names = ReadEnum("eTEarnLocation", ListOf(eTEarnLocation()));
    // Kinds of zero or less get no word; kind 7 would have the value 1007.
    for (const EnumInfo::Member& kind : NamesOf(eDynamicEventType()).members)
      if (kind.value > 0) names.members.push_back({WordOf(kind.name), int64_t(ReasonOf(eDynamicEventType(kind.value)))});
    return names;
  }();
  return all;
}
