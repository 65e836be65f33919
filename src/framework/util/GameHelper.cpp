/*
 * Stateless helpers, apart from the shared random engine that the draw by chance uses.
 */
#include "framework/util/GameHelper.h"

#include <cassert>

#include "engine/core/Random.h"
#include "engine/core/Text.h"

bool GameHelper::AreLinesIntersecting(Vec2 p1, Vec2 q1, Vec2 p2, Vec2 q2) {
  const Vec2 first = q1 - p1, second = q2 - p2, between = p2 - p1;
  const float cross = Cross(first, second);
  const bool areParallel = cross * cross < 1.1920929e-7f;
  // Leaves before the divisions by `cross`. A line without length has a cross of 0 and ends here
  // too.
  if (areParallel) return false;
  // The parts of both lines at which they meet, if they are long enough.
  const float partOfFirst = Cross(between, second) / cross, partOfSecond = Cross(between, first) / cross;
  // Lines that only touch at an end count as crossing.
  return partOfFirst >= 0 && partOfFirst <= 1 && partOfSecond >= 0 && partOfSecond <= 1;
}

int GameHelper::GetRandomIndexBasedOnPercent(const std::vector<float>& percents) {
  assert(!percents.empty());
  const float roll = Random::Engine().Range(0.0f, 100.0f);
  float sum = 0;
  for (size_t i = 0; i < percents.size(); i++) {
    sum += percents[i];
    // With 20, 30 and 50, a roll of 35 passes 20 and stops at the sum of 50, index 1. The strict
    // comparison keeps a leading chance of 0 from being drawn on a roll of 0.
    if (sum > roll) return int(i);
  }
  return int(percents.size()) - 1;
}

std::string GameHelper::GetNumberFormat(int number) { return Text::Format("{0:N0}", number); }

std::string GameHelper::TimeFormatFollowDay(float seconds) {
  constexpr int MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;
  // Rounds up, so 59.2 seconds show as "01:00", and a countdown doesn't show "00:00" while a part
  // of a second is left.
  const int all = int(std::ceil(seconds));
  const int days = all / DAY, hours = all / HOUR % 24, minutes = all / MINUTE % 60;
  // 90061 seconds give "01d:01h:01"; the last second isn't shown.
  if (all >= DAY) return Text::Format("{0:00}d:{1:00}h:{2:00}", days, hours, minutes);
  if (all >= HOUR) return Text::Format("{0:00}h:{1:00}m:{2:00}", hours, minutes, all % MINUTE);
  return Text::Format("{0:00}:{1:00}", minutes, all % MINUTE);
}
