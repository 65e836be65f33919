// GameHelper.h: small functions that any game needs: choices by chance, crossing lines, and texts for numbers and times.
#pragma once
#include "engine/core/Math.h"

namespace GameHelper {
// Do the lines from p1 to q1 and from p2 to q2 cross? Parallel ones never do.
bool AreLinesIntersecting(Vec2 p1, Vec2 q1, Vec2 p2, Vec2 q2);
// Draws an index by these chances, which should add up to 100. If they add up to less, the last index gets the rest.
int GetRandomIndexBasedOnPercent(const std::vector<float>& percents);
std::string GetNumberFormat(int number);
// "05:30", from one hour on "01h:05m:30", from one day on "01d:01h:05" (days, hours and minutes).
std::string TimeFormatFollowDay(float seconds);
}  // namespace GameHelper
