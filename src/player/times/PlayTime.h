// PlayTime.h: how long the player has played today. When GameData::CheckDay begins a new day, it notes the time in its
// record, by which players are sorted. Time in the background doesn't count.
#pragma once
#include <optional>

namespace PlayTime {
void Count();  // Adds the time since the last call.
// Returns the seconds of the day that ends, and starts again from 0. Nothing is known of a day
// that began in an older game or on another device.
std::optional<int> EndDay();
}  // namespace PlayTime
