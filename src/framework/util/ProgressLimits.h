// ProgressLimits.h: how far a player can get. The game and the home server share these limits. Otherwise the server would
// refuse what the game saves.
#pragma once

namespace ProgressLimits {
constexpr int LAST_LEVEL = 10000;
constexpr int MOST_STARS = 100000;  // three of each level, and those that cards and towns bring
}  // namespace ProgressLimits
