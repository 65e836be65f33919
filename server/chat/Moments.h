// Moments.h: the times of the day and week by which the talk of computed players is chosen. It goes by this computer's own
// time zone.
#pragma once
#include <cstdint>
#include <string>

namespace home {

// Designers name a moment in chat.json, as in {"text": "Good morning!", "when": "morning"}.
bool IsMoment(const std::string& name);  // whether there is one of this name
bool IsNow(const std::string& moment, int64_t time);  // whether it is that moment at this time

bool IsNight(int64_t time);  // computed players are asleep

}  // namespace home
