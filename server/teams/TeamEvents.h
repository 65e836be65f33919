// TeamEvents.h: tells both events of teams, the chest and the league, what players do. How each of them works stands in
// TeamChest.h and TeamLeague.h.
#pragma once
#include "rankings/Player.h"
#include "teams/Courses.h"

namespace home {

class TeamEvents : public Part {
 public:
  using Part::Part;

  // A player reports newly won levels: each brings a point in both events. `infos` are a developer's own points for single
  // events.
  void AddPoints(Transaction& change, const std::string& player, int64_t levels, const json& infos);

  void OnEnter(Transaction& change, const std::string& player, const std::string& team);
  // A player who leaves first gets what is due. The points stay with the team. If the player comes back in the same round,
  // they are the player's own again.
  void OnLeave(Transaction& change, const Player& member);

  // The points of a player stay with this team, and nothing is paid.
  void LeavePoints(Transaction& change, const Player& member);

  // Gives the prizes of the last courses that are over, as mail.
  void PayPrizes(Transaction& change, const std::string& player);
  // The same, but a designer's mistake in a table is only printed. Its prizes come once it is mended.
  void TryToPayPrizes(Transaction& change, const std::string& player);

 private:
  int64_t TriedPoints(const json& infos, const Course& course) const;
};

}  // namespace home
