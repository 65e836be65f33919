// NearMiss.h: says after a lost level how little was missing, so that the player tries again.
#pragma once
#include <string>

enum class BallStyle : int;

namespace NearMiss {
// A sentence such as "Only one ball left!" Empty if much was missing, or if the player has left the level.
std::string Words();
// The term for such a ball as a goal: "crystals", for instance. Empty for plain balls.
std::string ThingOf(BallStyle style);
}  // namespace NearMiss
