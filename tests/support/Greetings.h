// Greetings.h: what greets a player at home, day by day.
#pragma once
#include <string>

namespace Greetings {
// Answers whatever opens by itself until the home lies free, and prints it. Who comes home is greeted by the day's bonus, the
// wheel, one event and one offer at most, and a whole day brings one offer. What brings goods always comes.
// Takes and gives the offer of the day.
std::string SeeOff(const std::string& offer);
}  // namespace Greetings
