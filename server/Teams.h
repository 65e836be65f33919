// Teams.h: the teams, and who is in them.
//
// There are ready teams, which designers write into content/teams.json, and founded ones, which players make. Both have
// computed players as members, so that nobody is alone. Which ones, and when they come and go, stands in Teams.Mates.cpp.
#pragma once
#include <algorithm>
#include <set>

#include "Part.h"

namespace home {

struct Player;

struct Team {
  enum eType : int { Public = 1, Private = 2 };
  std::string id, name, description;
  std::string mood;  // how the computed members talk
  int icon = 0, type = Public, requiredLevel = 0, requiredLeague = 0;
  int64_t created = 0;
  bool founded = false;              // by a player
  int ready = 0;                     // how many computed players a ready team has from the start
  int stars = 0;                     // of all members together
  json translated = json::object();  // the description of a ready team in other languages
  int Chest() const { return std::min(5, 1 + stars / 2500); }  // the level of the chest in its crest
};

class Teams : public Part {
 public:
  enum eRole : int { Head = 1, Member = 2 };  // the head of a team is the one whom players call its captain

  using Part::Part;

  // ---- Who is where

  std::vector<Team> All();
  Team Find(const std::string& id);  // without an id if there is none
  std::string Of(const std::string& player);  // the id of the player's team; empty if there is none
  std::vector<Player> Members(const std::string& team);  // the one who came first at the front
  void PutIntoTeams(std::vector<Player>& computed, int64_t time);

  // ---- Coming and going

  void Leave(Transaction& change, const std::string& player);
  // Designers may take a ready team out. A player who was in it gets back the cards that were given for packs there.
  void LeaveGone(Transaction& change, const std::string& player);
  // A player goes on as another one, who takes the place in the team unless already in one.
  void TakeOver(Transaction& change, const std::string& from, const std::string& to);
  // A player deletes all data, and has just left this team. What the player has written on teams' cards goes, and so does a
  // team in which nobody is left.
  void Forget(Transaction& change, const std::string& player, const std::string& left);
  // Call it after each change of members: finds a head for teams without one, opens those that nobody is in, and calls computed
  // players.
  void Settle(Transaction& change);
  // Gives each founded team one of its players as a head. A head who hasn't played for a month hands the team on to somebody
  // who has.
  void ChooseHeads(Transaction& change);
  // Writes down which computed players are in founded teams. Older servers worked that out at each call.
  void WriteMates(Transaction& change);

  // ---- Calls of games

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

  json TeamReply(const std::string& team);
  json MyTeamReply(const std::string& player);
  void Enter(Transaction& change, const std::string& player, const std::string& team, eRole role);
  std::string LedTeam(const std::string& player);  // the team whose head this player is; refuses all other players
  void CheckDay(Transaction& change, const Call& call);  // refuses a person who enters too many teams in a day
  void Delete(Transaction& change, const std::string& team);  // a founded one
  // Teams that nobody is in stay open, so that their players can come back. But only the newest hundred do, since each call
  // looks through all teams.
  void ClearEmpty(Transaction& change);

  // ---- Computed players in founded teams: see Teams.Mates.cpp

  struct Founded;  // all founded teams, and the computed players in them, as they are now
  Founded ReadFounded();
  void Invite(Transaction& change);
  void InviteOne(Transaction& change, Founded& founded, size_t team);
  const Player* FindMate(const Founded& founded, size_t team, size_t place, int64_t joins) const;
  void ForgetPlanned(Transaction& change);
  void MakeRoom(Transaction& change);
  void LetGo(Transaction& change, const Player& computed);
  std::set<std::pair<std::string, std::string>> Removed();  // teams, and computed players who must not come back into them
};

}  // namespace home
