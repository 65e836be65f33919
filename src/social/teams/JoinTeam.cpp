// JoinTeam.cpp: the rules for joining a team, and the request to the server.
#include "social/teams/JoinTeam.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "liveops/EventArtConfigs.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "online/api/TeamSize.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "services/messages/TeamRecords.h"

// Numbers out of range go to the nearest league: -1 reads as league 0, and 99 as Diamond.
std::string LeagueTerm(int league) { return "League" + NameOf(eLeagueType(Clamp(league, 0, int(eLeagueType::Diamond)))) + "_Name"; }
Res<Sprite> TrophyOf(int league) {
  return Resources::Load<UserLeagueAssetConfig>("Configs/UserLeagueAssetConfig")->GetSpriteTrophy(eLeagueType(league));
}
std::string MembersText(int memberCount) { return Text::Format("{0}/{1}", memberCount, MOST_TEAM_MEMBERS); }

// The first obstacle found is the one told, so a private team that is also full counts as private.
// An empty result means that the player may join. Exactly the required level or league is enough.
std::optional<JoinObstacle> WhyNotJoin(int memberCount, int requiredLevel, int requiredLeague, bool isPrivate) {
  if (isPrivate) return JoinObstacle{eMessageText::PrivateTeam, ""};
  if (memberCount >= MOST_TEAM_MEMBERS) return JoinObstacle{eMessageText::FullMember, ""};
  if (GameData::I->MaxLevelPlayed() < requiredLevel) return JoinObstacle{eMessageText::ReachLevel, std::to_string(requiredLevel)};
  if (OnlineManager::I->CurrentLeague() < requiredLeague)
    return JoinObstacle{eMessageText::ReachLeague, Text::Upper(Terms::Get(LeagueTerm(requiredLeague)))};
  return {};
}

Task<eJoined> JoinTeam(std::string teamId, std::string teamName) {
  // Read before the request, since membership can change while it waits. The checks below compare
  // against these values to tell what a failed request has done.
  const std::string teamBefore = TeamManager::TeamID(), nameBefore = TeamManager::TeamName();
  ServerWait wait(ServerWait::MayLeave);
  const bool hasJoined = co_await OnlineManager::I->PostJoinTeam(teamId, teamBefore);
  if (hasJoined) {
    GameTracking::TrackingTeamJoin("join", teamName);
    // Runs even if the player has left the wait. ShowNewTeam then refreshes the current tab
    // instead of switching to the chat.
    ShowNewTeam(AreaMenuTeam::eTabTeamMenu::Chat, wait);
  }
  // A player who has left gets No even after a successful join, so No doesn't prove that the team
  // is unchanged.
  if (wait.IsLeft()) co_return eJoined::No;
  if (hasJoined) co_return eJoined::Yes;

  const bool isOutOfOldTeam = !teamBefore.empty() && !TeamManager::IsInTeam();
  // Servers from before 2 January 2027 do one after the other. The open page stays, since it shows the wanted team.
  if (isOutOfOldTeam) {
    ShowNewTeam(AreaMenuTeam::currentTabId, wait);
    MessageMenu::Show(eMessageText::TeamLeft, {nameBefore});
    co_return eJoined::No;
  }
  // The request failed, yet the membership differs: the player had no team or another one before,
  // and is in one now.
  if (TeamManager::TeamID() != teamBefore) co_return eJoined::InAnother;

  // The team may have filled or closed since the player saw it in a list.
  std::optional<TeamFullInfo> team = co_await OnlineManager::I->GetInfoTeam(teamId);
  // If the team's info doesn't come, there is no obstacle to name, and the general refusal below
  // is told.
  const std::optional<JoinObstacle> obstacle = team ? WhyNotJoin(*team) : std::nullopt;
  // Made before the obstacle is known to be needed, so TakeTooManyToday is called even if an
  // obstacle is told or the player has left.
  const JoinObstacle refusal{TakeRefusal(), ""};
  if (!wait.IsLeft()) obstacle.value_or(refusal).Tell();
  co_return eJoined::No;
}

eMessageText TakeRefusal() { return TeamManager::TakeTooManyToday() ? eMessageText::TeamsTomorrow : eMessageText::ErrorAPI; }

void ShowNewTeam(AreaMenuTeam::eTabTeamMenu tab, const ServerWait& wait) {
  AreaMenuTeam::EventOnRefreshUI(wait.IsLeft() ? AreaMenuTeam::currentTabId : tab);
}
