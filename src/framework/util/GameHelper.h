// GameHelper.h: small sums that any game needs: chances, crossing lines, numbers and times as texts.
#pragma once
#include "engine/core/Math.h"

namespace GameHelper {
// Do two segments cross? Parallel ones don't.
bool AreLinesIntersecting(Vec2 p1, Vec2 q1, Vec2 p2, Vec2 q2);
// By chances that add up to 100. The last one when they fall short.
int GetRandomIndexBasedOnPercent(const std::vector<float>& percents);
std::string GetNumberFormat(int number);
std::string TimeFormatFollowDay(float seconds);
}  // namespace GameHelper
