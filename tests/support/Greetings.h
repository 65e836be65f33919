// Greetings.h: checks the popups that open by themselves when the player comes home.
#pragma once
#include <string>

namespace Greetings {
// Answers and prints each popup that opens by itself, until none is left. Throws if there are too many. The first time on a day,
// the player may see the daily bonus, the wheel, and two more screens: an event and an offer, or two events. Later on that day,
// after a level or a new start, only one screen may open. Afterwards the player must be able to play the next level, and
// everything that waits to be claimed must have its button.
//
// `today` lists the popups that have opened on this day already. Returns that list with the new ones.
std::string SeeOff(const std::string& today);
// Why an event has no button at home. Lists all conditions in the order in which the game checks them: "running, unlocked,
// pictures missing".
std::string WhyHidden(const std::string& kind);
}  // namespace Greetings
