// Teams.h: the teams, and which people are in them.
//
// There are ready teams, which designers write into content/teams.json, and founded ones, which players make. Both have
// computed players as members, so that nobody is alone: see TeamMates.h.
#pragma once
#include "Part.h"
#include "rankings/Player.h"
#include "teams/Team.h"

namespace home {

class Teams : public Part {
 public:
  explicit Teams(World& world);

  // ---- Who is where

  std::vector<Team> All();
  Team Find(const std::string& id);  // without an id if there is none
  std::string Of(const std::string& player);  // the id of the player's team; empty if there is none
  std::vector<Player> Members(const std::string& team);  // the one who came first at the front

  // ---- Coming and going

  // A player who is in another team leaves that one.
  void Enter(Transaction& change, const std::string& player, const std::string& team, Team::eRole role);
  void Leave(Transaction& change, const std::string& player);
  // Designers may take a ready team out. A player who was in it gets back the cards that were given for packs there.
  void LeaveGone(Transaction& change, const std::string& player);
  // A player goes on as another one, who takes the place in the team unless already in one.
  void TakeOver(Transaction& change, const std::string& from, const std::string& to);
  // A player deletes all data, and has just left this team. What the player has written on teams' cards goes, and so does a
  // team in which nobody is left.
  void Forget(Transaction& change, const std::string& player, const std::string& left);
  // Brings up to date what depends on who is in which team: heads, computed members, and teams that nobody is in. Players
  // who enter or leave cause it by themselves.
  void Settle(Transaction& change);

 private:
  void GiveUpPlace(Transaction& change, const std::string& player, const std::string& team);
  void ClearEmpty(Transaction& change);
  void Delete(Transaction& change, const std::string& team);  // a founded one
};

}  // namespace home
