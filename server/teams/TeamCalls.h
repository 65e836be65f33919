// TeamCalls.h: answers games whose players look at teams, found one, join, leave or lead it.
#pragma once
#include "Part.h"

namespace home {

class TeamCalls : public Part {
 public:
  explicit TeamCalls(World& world);

 private:
  // ---- To look at

  json GetMine(Transaction&, Call&);
  json GetTeam(Transaction&, Call&);
  json FindTeams(Transaction&, Call&);
  json TeamReply(const std::string& team);
  json MyTeamReply(const std::string& player);

  // ---- To be in

  json Create(Transaction&, Call&);
  json Join(Transaction&, Call&);
  json Leave(Transaction&, Call&);
  void CheckDay(Transaction& change, const Call& call);  // refuses a person who enters too many teams in a day

  // ---- To lead

  json Kick(Transaction&, Call&);
  json Edit(Transaction&, Call&);
  std::string LedTeam(const std::string& player);  // the team whose head this player is; refuses all other players
};

}  // namespace home
