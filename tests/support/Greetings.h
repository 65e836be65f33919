// Greetings.h: what greets a player at home, day by day, and what doesn't.
#pragma once
#include <string>

namespace Greetings {
// Answers whatever opens by itself until the home lies free, and prints it. A day greets with its bonus, the wheel, one event and one
// offer at most; whoever comes home again later, from a level or a start, sees one screen at most. Then the next level can be played,
// and whatever is owed to the player has its button.
// Takes and gives what has greeted on this day.
std::string SeeOff(const std::string& today);
// Why doesn't an event show at home? All that is asked of it, in its order: "running, unlocked, pictures missing".
std::string WhyHidden(const std::string& kind);
}  // namespace Greetings
