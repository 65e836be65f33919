#include "framework/util/GameHelper.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"

bool GameHelper::AreLinesIntersecting(Vec2 p1, Vec2 q1, Vec2 p2, Vec2 q2) {
  Vec2 u = q1 - p1, w = q2 - p2, between = p2 - p1;
  float cross = Cross(u, w);
  if (cross * cross < 1.1920929e-7f) return false;
  float s = Cross(between, w) / cross, t = Cross(between, u) / cross;
  return s >= 0 && s <= 1 && t >= 0 && t <= 1;
}

int GameHelper::GetRandomIndexBasedOnPercent(const std::vector<float>& percents) {
  float roll = Random::Engine().Range(0.0f, 100.0f), sum = 0;
  for (size_t i = 0; i < percents.size(); i++)
    if ((sum += percents[i]) > roll) return int(i);
  return int(percents.size()) - 1;
}

std::string GameHelper::GetNumberFormat(int number) { return Text::Format("{0:N0}", number); }

std::string GameHelper::TimeFormatFollowDay(float seconds) {
  int s = int(std::ceil(seconds));
  if (s >= 86400) return Text::Format("{0:00}d:{1:00}h:{2:00}", s / 86400, s / 3600 % 24, s / 60 % 60);
  if (s < 3600) return Text::Format("{0:00}:{1:00}", s / 60, s % 60);
  return Text::Format("{0:00}h:{1:00}m:{2:00}", s / 3600, s / 60 % 60, s % 60);
}
