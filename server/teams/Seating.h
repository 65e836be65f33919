// Seating.h: deals out computed players to the teams that people have founded.
//
// Each founded team has places for 19 of them. The first four come soon after the team was founded, then one comes each day.
// There aren't enough for all teams, so teams in which somebody plays come first, and may take one from a team that needs it
// less. Nobody new comes into a closed team, unless one person plays there alone.
//
// It only works out who is invited; TeamMates writes that down.
#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "rankings/Player.h"
#include "teams/Team.h"

namespace home {

// The neighbours who may come into founded teams. Each team has an order of its own, so that teams begin with different
// ones.
class FreeNeighbours {
 public:
  explicit FreeNeighbours(std::vector<Player> everybody);
  size_t Count() const { return all.size(); }
  // `team` is the number of the team, by the time of its founding.
  const Player& At(size_t team, size_t place) const;

 private:
  std::vector<Player> all;
};

class Seating {
 public:
  static constexpr size_t FIRST_MATES = 4, MOST_MATES = 19;
  static int64_t JoinsAfter(size_t place);  // so many seconds after the founding the neighbour for a place comes

  // A founded team, and how full it is.
  struct Seats {
    Team team;
    size_t people = 0;   // who play there
    size_t mates = 0;    // neighbours, also those who are still to come
    size_t removed = 0;  // neighbours whom the head has removed: nobody comes in their place
    // If a team was closed for a while, those who should have come then come one after the other, and the next one no
    // earlier than this.
    int64_t nextLate = 0;
    size_t Taken() const { return mates + removed; }
  };

  struct Invitation {
    Player mate;  // `team` is the one that the neighbour leaves; empty if there is none
    std::string team;
    int64_t joins;
  };

  // What it works with. `teams` stand in the order of their founding.
  std::vector<Seats> teams;
  FreeNeighbours free;
  std::map<std::string, size_t> teamOf;  // by neighbour: the number of the team in `teams`
  std::set<std::string> stillToCome;  // neighbours who are invited already: no other team takes them away again
  std::set<std::pair<std::string, std::string>> removed;  // teams, and neighbours who must not come back into them
  std::function<int(const Player&, int64_t time)> levelAt;  // the level that a neighbour will have

  std::vector<Invitation> InviteAll(int64_t now);

 private:
  void InviteOne(size_t team, int64_t now, std::vector<Invitation>& invitations);
  const Player* FindMate(size_t team, int64_t joins) const;
  size_t MatesWith(const Player& neighbour) const;
};

}  // namespace home
