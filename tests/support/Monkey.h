// Monkey.h: a player without a plan: taps whatever can be touched, twice or while things open and close, shoots, goes back,
// loses the network or gets bad answers, leaves and comes back. Each of its steps is a line of a script, so that what it did can
// be played again.
#pragma once
#include <string>

#include "engine/core/Random.h"

namespace Monkey {
// A line that could be run now.
std::string NextLine(Random& dice);
// What the player owns must be what he owned before a restart, or at some moment right before a kill. Give what Memory gave
// at its end.
void CheckStart(const std::string& memory, bool killed);
// After each step: nothing was granted twice, nothing is below 0, and within a few seconds there is something to touch.
void Check();
std::string Memory();
std::string Riches();  // all that the player owns, in a line
// Out of whatever is open, as somebody who wants to leave.
void GoHome(Random& dice);
}  // namespace Monkey
