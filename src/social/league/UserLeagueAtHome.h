// UserLeagueAtHome.h: what the home shows of the league by itself: a great result with its screen, other results with their prize
// or as a line, and the league itself as soon as the player has reached its level.
#pragma once

namespace UserLeagueAtHome {
void HandInSteps();
}
