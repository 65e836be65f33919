// Lasting.h: until when does something last that has begun? The one owner of that, for all that is bought, won or opened for a while.
//
//   saveData.end = TimeOnline::Now() + HOUR;                             // once, as it begins
//   bool isThere = TimeOnline::Now() < Lasting::End(saveData.end, HOUR);  // whoever looks, and nobody writes
//
// Any clock may be wrong for an evening, and be right again the next day. So only what begins or is extended writes its time, and what
// is over stays noted. Where a clock stands before the beginning, it was wrong then or is wrong now, and nobody can tell: the whole
// length counts from the first such look on, and as noted as soon as the clock has come there. So nothing that was begun a year ahead
// lasts for a year, and going back and forth brings nothing.
#pragma once
#include <vector>

#include "engine/core/Fields.h"
#include "online/transport/TimeOnline.h"

namespace Lasting {
// The end of what would last until `end`, `length` after its beginning; of an unknown length (0) it holds as noted. `now` is the clock
// of these times.
int64_t End(int64_t end, int64_t length, int64_t now = TimeOnline::Now());
// The time as it goes by for what began then, never before that: for all that happens in the course of it.
int64_t TimeSince(int64_t beginning, int64_t now = TimeOnline::Now());

// What is won again and again, as time of double balls, keeps those stretches that were over as the next one began. Perhaps only a clock
// that was ahead said so: then they go on as noted, beside what was won on that evening.
struct Stretch {
  FIELDS(Stretch)
  int64_t end = 0, length = 0;
};
using Former = std::vector<Stretch>;
int64_t End(int64_t end, int64_t length, const Former& former, int64_t now = TimeOnline::Now());
// More of it: behind what is left, or from now on.
void Extend(int64_t& end, int64_t& length, Former& former, int64_t seconds, int64_t now = TimeOnline::Now());

void RegisterSaveData();
}  // namespace Lasting
