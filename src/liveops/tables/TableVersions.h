// TableVersions.h: compares two versions of an event's table. If the player has paid for rewards that come later, a new
// version counts only if it has everything that the player has seen when paying.
#pragma once

struct RewardTable;

namespace TableVersions {
// Does `table` have everything that `last` has, in the same order? Amounts may have grown, and empty cells may have been
// filled.
bool OnlyAdds(const RewardTable& table, const RewardTable& last);
}  // namespace TableVersions
