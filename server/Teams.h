// Teams.h: the teams of the neighbours, and those that players found. Which computed players are in them stands in Teams.Mates.cpp.
#pragma once
#include <algorithm>
#include <set>

#include "Part.h"

namespace home {

struct Player;

struct Team {
  enum eType : int { Public = 1, Private = 2 };
  std::string id, name, description, mood;
  int icon = 0, type = Public, requiredLevel = 0, requiredLeague = 0;
  int64_t created = 0;
  bool founded = false;  // by a player
  int ready = 0;  // neighbours in it from the start
  int stars = 0;  // of all members together
  json translated = json::object();  // its description by language, of ready ones
  int Chest() const { return std::min(5, 1 + stars / 2500); }
};

class Teams : public Part {
 public:
  enum eRole : int { Head = 1, Member = 2 };

  using Part::Part;
  std::vector<Team> All();
  Team Find(const std::string& id);  // an empty one when there is none
  std::string Of(const std::string& player);
  std::vector<Player> Members(const std::string& team);  // the longest one first
  void PutIntoTeams(std::vector<Player>& computed, int64_t time);
  void Leave(Transaction& change, const std::string& player);
  // Teams may be taken out of teams.json: who was in one gets back the cards that he gave there.
  void LeaveGone(Transaction& change, const std::string& player);
  // A player who was in this team deletes her data: what she has written on any team's card goes. A team that she leaves empty goes, too.
  void Forget(Transaction& change, const std::string& player, const std::string& left);
  // Who has no team gets the place of another one, who has none from then on.
  void TakeOver(Transaction& change, const std::string& from, const std::string& to);
  // After each change of members. A founded team belongs to its players: one of them always leads it, and when there is none, it is open to
  // all. Computed mates come and go by how many play.
  void Settle(Transaction& change);
  void ChooseHeads(Transaction& change);  // who hasn't played for a month leaves it to others
  void WriteMates(Transaction& change);  // of founded teams, which older servers worked out at each call

  json GetMine(Call&);
  json GetTeam(Call&);
  json FindTeams(Call&);
  json Create(Transaction&, Call&);
  json Join(Transaction&, Call&);
  json LeaveTeam(Transaction&, Call&);
  json Kick(Transaction&, Call&);
  json Edit(Transaction&, Call&);

 private:
  static constexpr size_t MOST_MEMBERS = 50;
  std::set<std::pair<std::string, std::string>> Removed();  // a team and its former mate, who doesn't come again
  json TeamReply(const std::string& team);
  json MyTeamReply(const std::string& player);
  void Enter(Transaction& change, const std::string& player, const std::string& team, eRole role);
  // Which computed players come into founded teams, and when: this is written down ahead, so that whoever is in stays, whatever its
  // captain wants of others from then on. All teams get their first ones before any gets many.
  void Invite(Transaction& change);
  void ForgetPlanned(Transaction& change);  // who hasn't come yet: all of that is settled anew
  struct Founded;  // teams and their mates, as they are now
  Founded ReadFounded();
  void InviteOne(Transaction& change, Founded& founded, size_t at);
  // One who is in no team yet; else, where somebody plays, one from a team where nobody does; for his first ones, from the fullest.
  const Player* FindMate(const Founded& founded, size_t at, size_t mate, int64_t joins) const;
  void LetGo(Transaction& change, const Player& mate);  // a computed one
  void MakeRoom(Transaction& change);  // where a team is full, a computed mate goes: no player finds it closed for one
  // Teams that nobody is in any more stay open to who comes back, but not all for ever: each call looks through all teams.
  void ClearEmpty(Transaction& change);
  void Delete(Transaction& change, const std::string& team);  // one that a player has founded
  void CheckDay(Transaction& change, const Call& call);  // refuses who fills team after team
  // The team that he is the head of; refuses all others.
  std::string LedTeam(const std::string& player);
};

}  // namespace home
