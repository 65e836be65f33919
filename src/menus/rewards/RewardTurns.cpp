/*
 * Queues shows of rewards and plays them one by one from a single coroutine, which ends once the
 * queue is empty.
 */
#include "menus/rewards/RewardTurns.h"

FIELDS_OF(RewardTurns)

void RewardTurns::Add(Routine show) {
  waiting.push_back(std::move(show));
  if (!IsShowing()) running = StartRoutine(CRRun());
}

Routine RewardTurns::CRRun() {
  while (!waiting.empty()) {
    Routine show = std::move(waiting.front());
    waiting.pop_front();
    try {
      co_await show;
    } catch (...) {
      ReportError("a show of rewards");
    }
  }
}
