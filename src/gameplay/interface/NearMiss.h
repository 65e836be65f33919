// NearMiss.h: how little was missing in a lost level. Who has been so near tries again.
#pragma once
#include <string>

enum class BallStyle : int;

namespace NearMiss {
// "Only one ball left!" None when it was much, and for who has left.
std::string Words();
// The word for a goal, a term; none for balls.
std::string ThingOf(BallStyle style);
}  // namespace NearMiss
