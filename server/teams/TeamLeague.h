// TeamLeague.h: the event in which teams race against each other, in rounds that mostly last a week. Each won level brings a
// point.
//
// There are several leagues, from Bronze upwards. A team that reaches enough points in a round goes on in the next league.
// At a round's end, each player who has helped gets a prize for the team's place in its league.
#pragma once
#include "teams/Team.h"
#include "teams/TeamPoints.h"

namespace home {

class TeamLeague : public Part {
 public:
  explicit TeamLeague(World& world);

  // Gives the prize for the last round in which the player has won a level, as mail.
  void PayLast(Transaction& change, const Courses& courses, const std::string& player);

 private:
  struct Contestant {
    Team team;
    std::string league, nextLeague;
    int score = 0;
    int finish = 0;  // so many points lead to the next league
  };
  std::vector<Contestant> ContestantsOf(const Courses& courses, const Course& last);  // all teams, the best first
  void BeginRound(Contestant& contestant, const Course& round);

  json GetRanking(Transaction&, Call&);
  json TeamsInLeague(const std::vector<Contestant>& all, const std::string& league) const;
};

}  // namespace home
