// Lasting.h: until when does something last that has begun? These functions answer that for
// everything that is bought, won or opened for a while.
//
//   saveData.end = TimeOnline::Now() + HOUR;                             // written once, as it begins
//   bool isThere = TimeOnline::Now() < Lasting::End(saveData.end, HOUR);  // Looking writes nothing into the record.
//
// Any clock may be wrong for an evening, and right again the next day. If a clock shows a time before the beginning, it was
// wrong then or is wrong now, and nobody can tell which. Then the whole length counts from the first such look on, until the
// clock has come to the noted beginning. So nothing that was begun by a clock a year ahead lasts for a year, and moving a
// clock back and forth brings nothing.
#pragma once
#include <vector>

#include "engine/types/Fields.h"
#include "services/server/TimeOnline.h"

namespace Lasting {
// All times and lengths are in seconds, and `now` is the time of the clock by which they were noted.

// When something really ends that was to last until `end`, and began `length` before. With a length of 0, the beginning is
// unknown, and `end` is returned.
int64_t End(int64_t end, int64_t length, int64_t now = TimeOnline::Now());
// The present time as it counts for something that began at `beginning`. It is never before that, even if the clock is. Use
// it for what happens while something lasts, such as the steps of an opponent.
int64_t TimeSince(int64_t beginning, int64_t now = TimeOnline::Now());

// Some things are won again and again, such as free time with a booster. A stretch is one unbroken while
// of it. When a new stretch begins, the former ones are kept: if only a clock that was ahead said that
// they were over, they go on when the clock is right again.
struct Stretch {
  FIELDS(Stretch)
  int64_t end = 0, length = 0;  // It began at end - length.
};
using Former = std::vector<Stretch>;
int64_t End(int64_t end, int64_t length, const Former& former, int64_t now = TimeOnline::Now());
// Adds seconds to the present stretch, or begins a new one if it is over.
void Extend(int64_t& end, int64_t& length, Former& former, int64_t seconds, int64_t now = TimeOnline::Now());

void RegisterSaveData();
}  // namespace Lasting
