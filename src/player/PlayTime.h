// PlayTime.h: how long he has played today. The end of each day notes it in GameData's record, which sorts players by it. Time in the
// background doesn't count, nor does it matter which day a clock shows: CheckDay tells when the next one begins.
#pragma once
#include <optional>

namespace PlayTime {
void Count();  // up to now
// Its seconds. Nothing is known of a day that began in an older game or on another device.
std::optional<int> EndDay();
}  // namespace PlayTime
