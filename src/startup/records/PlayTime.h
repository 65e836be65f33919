// PlayTime.h: how long he has played today. The end of each day notes it in GameData's record, which sorts players by it. Time in the
// background doesn't count, nor does it matter which day a clock shows: CheckDay tells when the next one begins.
#pragma once

namespace PlayTime {
void Count();  // up to now
int EndDay();  // its seconds
}  // namespace PlayTime
