// Monkey.h: plays at random, to find faults that no planned test finds. It taps all that can be touched, also twice and while
// menus open or close. It shoots, goes back, loses the network, gets bad answers, and leaves and restarts the game. Each step is
// a line of a script (drive.cpp), so that a run can be repeated.
#pragma once
#include <string>

#include "engine/core/Random.h"

namespace Monkey {
// The next random step, as a line that can be run now.
std::string NextLine(Random& dice);
// Call this after a start of the game, with what Memory returned before its end. Throws unless the player owns the same as
// before. After a kill, it may also be what the player owned at any moment of the last seconds.
void CheckStart(const std::string& memory, bool killed);
// Call this after each step. Throws if something was given twice, if the player owns less than 0 of anything, or if nothing can
// be touched for some seconds.
void Check();
std::string Memory();  // What the player owned in the last seconds.
std::string Riches();  // All that the player owns, in one line.
// Leaves all that is open until the home is free, as a player would who wants to leave.
void GoHome(Random& dice);
}  // namespace Monkey
