// LeagueBoard.h: the players of a race, in the order of their places. One of them is the player of this game; the others are
// made up.
#pragma once
#include "liveops/boards/BotPlayerData.h"

namespace LeagueBoard {
// The player's own row; null if there is none.
const BotPlayerData* Own(const std::vector<BotPlayerData>& players);
BotPlayerData* Own(std::vector<BotPlayerData>& players);
int OwnRank(const std::vector<BotPlayerData>& players);   // 0 if there is no own row
int OwnScore(const std::vector<BotPlayerData>& players);  // the same

// The player's own row at the beginning of a race. Until the player scores, it stands behind all others without points.
BotPlayerData MakeOwn(int64_t now, int lastPlace);
// Sorts by points. Among players with equal points, the one who has scored first stands before the others.
void Sort(std::vector<BotPlayerData>& players);
}  // namespace LeagueBoard
