// RecurringWindows.h: when an event is on that comes again and again. All times are seconds on one and the same clock.
#pragma once
#include <cstdint>
#include <optional>

class RecurringWindows {
 public:
  struct Window {
    int64_t from, to;  // The first and the last second.
  };
  struct Plan {
    int64_t start;               // Of the first window.
    int64_t length, pause;       // Of each window, and between two of them.
    int64_t lineStart, lineEnd;  // No window begins before this time, or ends after it.
  };
  explicit RecurringWindows(const Plan& plan);

  // The window that is on at this time, if there is one.
  std::optional<Window> At(int64_t time) const;
  // When the next window after this time begins. None if there is no other.
  std::optional<int64_t> NextStart(int64_t time) const;

 private:
  int64_t Period() const { return plan.length + plan.pause; }  // From one start to the next.

  Plan plan;
  bool isPossible;  // False if the times of the plan make no sense.
};
