// Player.h: somebody who stands in the rankings: a person who plays, or a computed player.
#pragma once
#include <cstdint>
#include <string>

namespace home {

struct Player {
  std::string id, name, country, team;
  int avatar = 0, frame = 0, stars = 0, level = 0, league = 0;
  int help = 0;         // how often the player has helped teammates this week
  int64_t joined = 0;   // when the player came into the team
  double pace = 1;      // of a computed player: 1 is some three levels a day. TeamMates sets it by the size of the team
  bool leads = false;   // the team
  bool computed = false;
};

}  // namespace home
