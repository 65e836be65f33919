// TeamMates.h: which computed players are in which team.
//
// Those in ready teams are worked out from teams.json, always in the same way. Those in founded teams are written down in
// the table `mate`, some of them ahead of the time at which they come.
#pragma once
#include <set>

#include "Part.h"
#include "rankings/Player.h"

namespace home {

class TeamMates : public Part {
 public:
  using Part::Part;

  // Sets the team of each neighbour as it was at this time, and what depends on it: `joined` and `pace`.
  void PutIntoTeams(std::vector<Player>& neighbours, int64_t time);

  // Settles which of them come into founded teams, and when. Call it after each change of members.
  void Invite(Transaction& change);
  // The head of a team removes one of them, who must not come back.
  void Remove(Transaction& change, const Player& mate);

 private:
  void ForgetInvited(Transaction& change);
  void MakeRoom(Transaction& change);
  void LetGo(Transaction& change, const Player& mate);
  std::set<std::pair<std::string, std::string>> GetRemoved();  // teams, and neighbours who must not come back into them
};

}  // namespace home
