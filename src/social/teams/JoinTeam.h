// JoinTeam.h: who may join a team, and the way in.
//
//   if (auto why = WhyNotJoin(team)) why->Tell();
//   else JoinTeam(team.teamid, team.name);
#pragma once
#include "engine/core/Routine.h"
#include "engine/render/Sprite.h"
#include "menus/main/MessageMenu.h"
#include "social/teams/AreaMenuTeam.h"

class ServerWait;

constexpr int MOST_MEMBERS = 50;

struct JoinObstacle {
  eMessageText text;
  std::string value;  // what it takes
  void Tell() const { MessageMenu::Show(text, {value}); }
};
// None when the player may join.
std::optional<JoinObstacle> WhyNotJoin(int memberCount, int requiredLevel, int requiredLeague, bool isPrivate);
template <class Team>
std::optional<JoinObstacle> WhyNotJoin(const Team& team) {
  return WhyNotJoin(team.memberCount, team.requiredLevel, team.requiredLeague, !team.IsPublicTeam());
}

// Shows the wait and what went wrong; then the team area opens the team's chat. True when the player is in, and is still there
// to see it. `wait`: one that runs already.
Task<bool> JoinTeam(std::string teamId, std::string teamName, const ServerWait* wait = nullptr);
// His team has changed: who still waits for it is led to this page, and who has gone on finds it on his own.
void ShowNewTeam(AreaMenuTeam::eTabTeamMenu tab, const ServerWait& wait);

std::string LeagueTerm(int league);        // "LeagueGold_Name"
Res<Sprite> TrophyOf(int league);
std::string MembersText(int memberCount);  // "12/50"
