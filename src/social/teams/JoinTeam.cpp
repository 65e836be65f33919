// JoinTeam.cpp: the rules for joining a team, and the request to the server.
#include "social/teams/JoinTeam.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "liveops/EventArtConfigs.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamSize.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "services/messages/TeamRecords.h"

std::string LeagueTerm(int league) { return "League" + NameOf(eLeagueType(Clamp(league, 0, int(eLeagueType::Diamond)))) + "_Name"; }
Res<Sprite> TrophyOf(int league) {
  return Resources::Load<UserLeagueAssetConfig>("Configs/UserLeagueAssetConfig")->GetSpriteTrophy(eLeagueType(league));
}
std::string MembersText(int memberCount) { return Text::Format("{0}/{1}", memberCount, MOST_TEAM_MEMBERS); }

std::optional<JoinObstacle> WhyNotJoin(int memberCount, int requiredLevel, int requiredLeague, bool isPrivate) {
  if (isPrivate) return JoinObstacle{eMessageText::PrivateTeam, ""};
  if (memberCount >= MOST_TEAM_MEMBERS) return JoinObstacle{eMessageText::FullMember, ""};
  if (GameData::I->MaxLevelPlayed() < requiredLevel) return JoinObstacle{eMessageText::ReachLevel, std::to_string(requiredLevel)};
  if (OnlineManager::I->CurrentLeague() < requiredLeague)
    return JoinObstacle{eMessageText::ReachLeague, Text::Upper(Terms::Get(LeagueTerm(requiredLeague)))};
  return {};
}

Task<bool> JoinTeam(std::string teamId, std::string teamName, const ServerWait* wait) {
  std::optional<ServerWait> ownWait;
  if (!wait) wait = &ownWait.emplace(ServerWait::MayLeave);
  const bool hasJoined = co_await OnlineManager::I->PostJoinTeam(teamId);
  if (hasJoined) {
    GameTracking::TrackingTeamJoin("join", teamName);
    ShowNewTeam(AreaMenuTeam::eTabTeamMenu::Chat, *wait);
    co_return !wait->IsLeft();
  }
  if (wait->IsLeft()) co_return false;
  // The team may have filled or closed since the player saw it in a list.
  std::optional<TeamFullInfo> team = co_await OnlineManager::I->GetInfoTeam(teamId);
  const std::optional<JoinObstacle> obstacle = team ? WhyNotJoin(*team) : std::nullopt;
  if (!wait->IsLeft()) obstacle.value_or(JoinObstacle{eMessageText::ErrorAPI, ""}).Tell();
  co_return false;
}

Task<bool> ChangeTeam(std::string teamId, std::string teamName) {
  ServerWait wait(ServerWait::MayLeave);
  // The new team may have filled or closed since the player saw it. Only if it is still open, the player leaves the old one.
  std::optional<TeamFullInfo> info = co_await OnlineManager::I->GetInfoTeam(teamId);
  if (wait.IsLeft()) co_return false;  // The player stays in the old team.
  const std::optional<JoinObstacle> obstacle = info ? WhyNotJoin(*info) : JoinObstacle{eMessageText::ErrorAPI, ""};
  if (obstacle) {
    obstacle->Tell();
    co_return false;
  }
  std::optional<std::string> leftTeam = co_await OnlineManager::I->PostLeaveTeam();
  if (!leftTeam) {
    wait.TellError();
    co_return false;
  }
  const bool hasJoined = co_await JoinTeam(teamId, teamName, &wait);
  if (!hasJoined) ShowNewTeam(AreaMenuTeam::eTabTeamMenu::Team, wait);
  co_return true;
}

void ShowNewTeam(AreaMenuTeam::eTabTeamMenu tab, const ServerWait& wait) {
  AreaMenuTeam::EventOnRefreshUI(wait.IsLeft() ? AreaMenuTeam::currentTabId : tab);
}
