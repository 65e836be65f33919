// JoinTeam.h: tells whether the player may join a team, and lets the player in, also from another team.
//
//   if (auto obstacle = WhyNotJoin(team)) obstacle->Tell();
//   else JoinTeam(team.teamid, team.name);
#pragma once
#include "engine/pictures/Sprite.h"
#include "engine/routines/Routine.h"
#include "menus/main/MessageMenu.h"
#include "social/teams/AreaMenuTeam.h"

class ServerWait;

// Why the player can't join a team.
struct JoinObstacle {
  eMessageText text;
  std::string value;  // what the team requires, for messages that name it
  void Tell() const { MessageMenu::Show(text, {value}); }
};
// None if the player may join.
std::optional<JoinObstacle> WhyNotJoin(int memberCount, int requiredLevel, int requiredLeague, bool isPrivate);
template <class Team>
std::optional<JoinObstacle> WhyNotJoin(const Team& team) {
  return WhyNotJoin(team.memberCount, team.requiredLevel, team.requiredLeague, !team.IsPublicTeam());
}

enum class eJoined {
  Yes,
  No,        // The player has been told why, or has left the wait.
  InAnother  // An earlier request has worked, whose answer was lost. Ask whether the player wants to switch.
};
// Asks the server to let the player into this team, and out of the present one. If that worked, the team area opens the
// team's chat.
Task<eJoined> JoinTeam(std::string teamId, std::string teamName);
// Tells why the server hasn't just let the player into a team, or founded one, if nothing about the team itself is to blame. Each
// reason is given once.
eMessageText TakeRefusal();
// The player's team has changed: opens this page of the team area. If the player has left the wait, the open page stays, and
// only shows what is new.
void ShowNewTeam(AreaMenuTeam::eTabTeamMenu tab, const ServerWait& wait);

std::string LeagueTerm(int league);        // "LeagueGold_Name"
Res<Sprite> TrophyOf(int league);
std::string MembersText(int memberCount);  // "12/50"
