// TeamPoints.h: the points that players win for their team in its events: see Courses.h.
//
// Points of people are written down as they win levels. Those of computed members are worked out from the time. When a
// member leaves, the team keeps the points, as those of a former member.
#pragma once
#include "rankings/Player.h"
#include "teams/Courses.h"

namespace home {

// How the members of a team stand in one course.
struct TeamStanding {
  struct Place {
    Player player;
    int points = 0, rank = 0;
  };
  std::vector<Place> places;  // the best first
  int total = 0;              // with the points of former members

  int RankOf(const std::string& player) const;  // the last rank for somebody who isn't there
  json ToJson() const;  // as games read it
};

class TeamPoints : public Part {
 public:
  using Part::Part;

  // ---- Questions

  // So many points the member had at this time.
  int Of(const Player& member, const Course& course, int64_t time);
  bool HasAny(const std::string& player, const Course& course);
  int OfFormerMembers(const std::string& team, const Course& course);
  // Where several people play in a team, they stand before its computed members: the places, and their prizes, are theirs.
  TeamStanding Standing(const std::string& team, const Course& course, int64_t time);

  // ---- Changes

  void Add(Transaction& change, const std::string& player, const std::string& course, int64_t points);
  // The member leaves: the points stay with the team.
  void LeaveBehind(Transaction& change, const Player& member, const Course& course);
  // The player comes into a team. Points that the player once left there are the player's own again.
  void TakeBack(Transaction& change, const std::string& player, const std::string& team, const Course& course);
  // Points of a former member; `player` is empty where nobody can come back for them.
  void AddFormer(Transaction& change, const std::string& team, const std::string& course, const std::string& player,
                 int64_t points);
  // A player deletes all data: the teams keep the points, but not whose they were.
  void Forget(Transaction& change, const std::string& player);
};

}  // namespace home
