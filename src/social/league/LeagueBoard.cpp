// LeagueBoard.cpp: finds the player among the others, and sorts them all.
#include "social/league/LeagueBoard.h"

#include "player/GameDataProfile.h"

const BotPlayerData* LeagueBoard::Own(const std::vector<BotPlayerData>& players) {
  const auto own = std::ranges::find(players, 0, &BotPlayerData::LevelBot);  // Only made-up players have a level.
  return own == players.end() ? nullptr : &*own;
}
BotPlayerData* LeagueBoard::Own(std::vector<BotPlayerData>& players) {
  // Dropping the const is allowed because the list that came in is not const itself.
  return const_cast<BotPlayerData*>(Own(std::as_const(players)));
}

int LeagueBoard::OwnRank(const std::vector<BotPlayerData>& players) {
  const BotPlayerData* own = Own(players);
  // The place is the position in the list, not the field Rank, so the list must be sorted: index 2
  // is place 3.
  return own ? int(own - players.data()) + 1 : 0;
}
int LeagueBoard::OwnScore(const std::vector<BotPlayerData>& players) {
  const BotPlayerData* own = Own(players);
  return own ? own->Score : 0;
}

BotPlayerData LeagueBoard::MakeOwn(int64_t now, int lastPlace) {
  constexpr int BEHIND = 1000;  // seconds
  BotPlayerData player;
  player.AvatarId = GameDataProfile::I->AvatarId();
  player.Name = GameDataProfile::I->SeenName();
  // Sort puts the earlier time first among equal points, so a time ahead of the race keeps this
  // row last among those with none. AddPoints replaces it with the real one.
  player.LastTimeUpdate = now + BEHIND;
  player.Rank = lastPlace;
  return player;
}

void LeagueBoard::Sort(std::vector<BotPlayerData>& players) {
  // Rows equal in points and time keep their order, so sorting again doesn't make them swap
  // places.
  std::ranges::stable_sort(players, [](const BotPlayerData& a, const BotPlayerData& b) {
    return a.Score != b.Score ? a.Score > b.Score : a.LastTimeUpdate < b.LastTimeUpdate;
  });
}
