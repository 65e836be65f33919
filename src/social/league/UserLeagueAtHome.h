// UserLeagueAtHome.h: what the home shows of the league by itself: a great result with its screen, other results as a line
// with the coins that fly from the league's button, and the league itself as soon as the player has reached its level.
#pragma once

namespace UserLeagueAtHome {
void HandInSteps();
}
