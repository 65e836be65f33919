// EventSlip.cpp: faults in the settings of events.
#include "liveops/tables/EventSlip.h"

#include "engine/core/Text.h"
#include "engine/types/Fields.h"

// Words the faults of single settings as an EventSlip, whose row stays 0. NoSuchName doesn't check
// the value itself: the caller has found that it doesn't fit, and gets a message that lists the
// names except "None".
EventSlip NoSuchName(const char* key, const std::string& value, const EnumInfo& names) {
  std::vector<std::string> fitting;
  for (const EnumInfo::Member& member : names.members)
    if (member.name != "None") fitting.push_back(member.name);
  std::string problem = value.empty() ? " is missing" : " can't be \"" + value + "\"";
  return {key, key + problem + "; there are " + Text::Join(fitting, ", ")};
}

EventSlip FirstWithoutNumber(const Map<std::string, std::string>& settings, std::initializer_list<const char*> keys) {
  for (const char* key : keys) {
    const std::string value = settings.Get(key);
    // Text that can't be read as a number counts as -1, so "abc" fails just as "-3" does, while
    // "0" passes.
    const bool isFine = Text::ToInt(value).value_or(-1) >= 0;
    if (!isFine) return {key, Text::Format("{0} is \"{1}\"; it is a whole number from 0 on", key, value)};
  }
  return {};
}
