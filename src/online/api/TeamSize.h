// TeamSize.h: how many players a team can hold. The game and the home server share this file, so they can't disagree.
#pragma once

constexpr int MOST_TEAM_MEMBERS = 50;
