// RecurringWindows.cpp: counts windows from the first one on.
#include "liveops/calendar/RecurringWindows.h"

RecurringWindows::RecurringWindows(const Plan& given) : plan(given) {
  isPossible = plan.start >= 1 && plan.length >= 1 && plan.pause >= 0;
  if (!isPossible || plan.start >= plan.lineStart) return;
  // The first window that begins after the start of the line counts.
  const int64_t skipped = (plan.lineStart - plan.start) / Period() + 1;
  plan.start += skipped * Period();
}

std::optional<RecurringWindows::Window> RecurringWindows::At(int64_t time) const {
  if (!isPossible || time < plan.start) return {};
  const int64_t passed = time - plan.start;
  int64_t number = passed / Period();
  // Without a pause, the last second of a window is the first one of the next. It belongs to the earlier window.
  const bool isSharedSecond = plan.pause == 0 && passed % Period() == 0;
  if (number > 0 && isSharedSecond) number--;
  const int64_t from = plan.start + number * Period();
  const Window window{from, from + plan.length};
  if (time > window.to || window.to > plan.lineEnd) return {};
  return window;
}

std::optional<int64_t> RecurringWindows::NextStart(int64_t time) const {
  if (!isPossible) return {};
  const int64_t sharedSeconds = plan.pause == 0 ? 1 : 0;  // See At.
  int64_t next = plan.start;
  if (plan.start <= time) next += Period() * ((time - sharedSeconds - plan.start) / Period() + 1);
  if (next + plan.length > plan.lineEnd) return {};
  return next > plan.start ? next + sharedSeconds : next;
}
