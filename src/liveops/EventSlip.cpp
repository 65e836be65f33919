/*
 * Checks settings in the order of `keys` and stops at the first slip; text that is no number
 * counts as -1, so one test catches both cases.
 */
#include "liveops/EventSlip.h"

#include "engine/core/Text.h"

EventSlip FirstWithoutNumber(const Map<std::string, std::string>& settings, std::initializer_list<const char*> keys) {
  for (const char* key : keys)
    if (std::string value = settings.Get(key); Text::ToFloat(value).value_or(-1) < 0)
      return {key, Text::Format("{0} is \"{1}\"; it is a number from 0 on", key, value)};
  return {};
}
