// Rankings.h: the rankings of players and of teams by their stars, as games show them.
#pragma once
#include "Part.h"
#include "rankings/Player.h"
#include "teams/Team.h"

namespace home {

class Rankings : public Part {
 public:
  explicit Rankings(World& world);

  // As they were at that time, the best first. Players of one country, or of all.
  std::vector<Player> OfPlayers(int64_t time, const std::string& country = "");
  std::vector<Team> OfTeams(int64_t time);

 private:
  json GetSeason(Transaction&, Call&);
  json GetGlobalRanking(Transaction&, Call&);
  json GetLocalRanking(Transaction&, Call&);
  json GetHallOfFame(Transaction&, Call&);
  json Answer(const Call& call, int64_t time, const std::string& country);
};

}  // namespace home
