// ReadingTime.h: how long a text that goes by itself has to stay, so that everybody can read it.
//
//   co_await RealSeconds(ReadingTime::Of(text));
#pragma once
#include <string_view>

namespace ReadingTime {
int Words(std::string_view text);
double Of(std::string_view text);  // seconds
}  // namespace ReadingTime
