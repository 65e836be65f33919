// OnlineManager.Teams.cpp: asks the server about teams: joining and leaving, running the own one, finding others.
#include "online/api/OnlineManager.h"

#include "framework/util/TrueWhile.h"
#include "online/api/MutedPlayers.h"
#include "online/api/TeamFounding.h"
#include "online/api/TeamManager.h"
#include "online/api/TeamSize.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"

// Sends the team requests and brings TeamManager and the kept replies in line with the answers.
// Other coroutines can run during each wait for the server, so the methods note the team, a change
// counter or the list position beforehand and compare it afterwards. Changes to the own team drop
// the kept MyTeamFullInfo, which makes the next GetMyTeamInfo ask the server again. The browsable
// team list grows page by page in the cache, with totalAvailableTeam as the position of the next
// page.
static constexpr const char* POST_JOIN_TEAM_API = "/api/team/join";
static constexpr const char* POST_LEAVE_TEAM_API = "/api/team/leave";
static constexpr const char* POST_KICK_MEMBER_API = "/api/team/kick";
static constexpr const char* GET_FIND_TEAM_ALL_API =
    "/api/team/find?opt=1&type=1&level={0}&league={1}&limit={2}&skip={3}&sortedBy=memberCount,name&sortedOrder=desc,asc";
static constexpr const char* GET_FIND_TEAM_SEARCH_API = "/api/team/find?opt=0&name={0}&sortedBy=memberCount&sortedOrder=desc";
static constexpr const char* GET_INFO_TEAM_API = "/api/team/info?teamid={0}&option={1}";
static constexpr const char* GET_INFO_MY_TEAM_API = "/api/team/myTeam?option={0}";
static constexpr const char* PUT_UPDATE_TEAM_API = "/api/team/myTeam";
static constexpr const char* GET_GAME_TOKEN = "/api/gametoken";

static constexpr const char* FULL_MEMBER = "1";  // an option of the server: it tells all members
// Serves both as the limit of a request and as the step of the skip value. The two must agree, or
// pages would overlap or leave gaps.
static constexpr int TEAMS_PAGE = 100;             // teams on one page

using Cached = eOnlineCacheType;

// ---- Entering and leaving

Task<bool> OnlineManager::PostCreateTeam(TeamBodyData body) { return TeamFounding::I->Found(body); }

Task<std::optional<MyTeamFullInfoData>> OnlineManager::AskToEnter(std::string url, std::string body) {
  // Entering sets the leaving flag too, since a join can take the player out of the old team. The
  // guard lives across the wait, so the flag holds until the reply is there.
  const TrueWhile leaving(isLeavingTeam);
  std::optional<MyTeamFullInfoData> reply = co_await Ask<MyTeamFullInfoData>("POST", url, body);
  co_return reply;
}

Task<bool> OnlineManager::PostJoinTeam(std::string teamId, std::string teamToLeave) {
  if (!CanRequestAPI()) co_return false;
  co_await PostProfile();  // It carries the player's level, for which the team may ask.
  const std::string body = Json::Write(JoinTeamBodyData{teamId, teamToLeave});
  std::optional<MyTeamFullInfoData> reply = co_await AskToEnter(GetGameURL(POST_JOIN_TEAM_API), body);
  // Success is judged by the team that TeamManager holds afterwards, not by the reply code alone.
  const bool isTeamKnown = co_await TeamManager::TakeNewTeam(reply);
  const bool isStillInOldTeam = !teamToLeave.empty() && TeamManager::IsPlayerInTeam(teamToLeave);
  // Example: a player in A asks for B with teamToLeave A. If the reply says "already in a team"
  // and TeamManager still holds A, the server has ignored the switch, and the steps below do it in
  // two requests.
  const bool isOlderServer = isStillInOldTeam && reply && reply->IsAlreadyInTeam();
  const bool isInNewTeam = isTeamKnown && TeamManager::IsPlayerInTeam(teamId);
  if (!isOlderServer) co_return isInNewTeam;

  // Servers from before 2 January 2027 don't know how to switch. So the player first leaves, if the new team is still open.
  const std::optional<TeamFullInfo> newTeam = co_await GetInfoTeam(teamId);
  // Checked before leaving, because the old team is given up before the new one is entered. A team
  // with exactly MOST_TEAM_MEMBERS counts as full.
  const bool isOpen = newTeam && newTeam->IsPublicTeam() && newTeam->memberCount < MOST_TEAM_MEMBERS;
  if (!isOpen) co_return false;
  const std::optional<std::string> leftTeam = co_await PostLeaveTeam();
  if (!leftTeam) co_return false;
  // This call names no team to leave, so it doesn't come back to this fallback.
  const bool hasJoined = co_await PostJoinTeam(teamId);
  co_return hasJoined;
}

// Gives the name of the team that was left, or nullopt if the server didn't confirm it.
Task<std::optional<std::string>> OnlineManager::PostLeaveTeam() {
  if (!CanRequestAPI()) co_return std::nullopt;
  // Copied before the wait, because TeamManager may hold another team, or none, when the reply
  // comes.
  const std::string leftTeam = TeamManager::TeamID(), name = TeamManager::TeamName(), joined = DateJoinTeam();
  std::optional<ServerResponseData> reply;
  {
    // The inner block ends the flag with the reply, before the local clean-up starts.
    const TrueWhile leaving(isLeavingTeam);
    reply = co_await Ask<ServerResponseData>("POST", GetGameURL(POST_LEAVE_TEAM_API));
  }
  if (!reply) ClearOnlineDataCache({Cached::MyTeamFullInfo});  // Maybe the player has left: the next look asks the server.
  if (!reply || !reply->IsSuccess()) co_return std::nullopt;
  GameTracking::TrackingTeamLeave("leave", name, joined);
  // If the player left A but TeamManager already holds B, calling LeaveTeam would take away B. The
  // old name is still returned, as leaving A did succeed.
  const bool isInNextTeam = TeamManager::IsInTeam() && TeamManager::TeamID() != leftTeam;
  if (isInNextTeam) co_return name;
  TeamManager::LeaveTeam();
  UpdateGiftData();  // The cards that the player gave for open requests come back by mail.
  co_return name;
}

// ---- Running the own team

Task<bool> OnlineManager::PostKickMember(std::string memberId) {
  std::string body = Json::Write(UserIdInfo{memberId});
  std::optional<TeamFullInfoData> reply = co_await Ask<TeamFullInfoData>("POST", GetGameURL(POST_KICK_MEMBER_API), body);
  if (!reply || !reply->IsSuccess()) co_return false;
  ClearOnlineDataCache({Cached::MyTeamFullInfo});
  // The player may have changed teams during the request. A reply about the former team must not
  // overwrite the present one.
  if (TeamManager::IsPlayerInTeam(reply->data.teamid)) TeamManager::MannualUpdateMyTeamInfo(reply->data, std::nullopt);
  co_return true;
}

Task<bool> OnlineManager::PutEditTeam(TeamBodyData body) {
  std::optional<TeamIdData> reply = co_await Ask<TeamIdData>("PUT", GetGameURL(PUT_UPDATE_TEAM_API), Json::Write(body));
  if (!reply || !reply->IsSuccess()) co_return false;
  // The edited values aren't copied into TeamManager here; they arrive with the next
  // GetMyTeamInfo.
  ClearOnlineDataCache({Cached::MyTeamFullInfo});
  Save();
  co_return true;
}

Task<std::optional<MyTeamFullInfoData>> OnlineManager::GetMyTeamInfo() {
  std::optional<MyTeamFullInfoData> team = GetOnlineDataCache<MyTeamFullInfoData>(Cached::MyTeamFullInfo);
  if (team) co_return team;
  const int changesBefore = TeamManager::Changes();
  std::string url = GetGameURL(GET_INFO_MY_TEAM_API, {FULL_MEMBER});
  team = co_await Ask<MyTeamFullInfoData>("GET", url);
  if (!team || (!team->IsSuccess() && !team->IsTeamNotFound())) co_return std::nullopt;
  // Having no team is a valid answer, not a failure: it is returned with empty data and can be
  // kept like any other. Only nullopt means that the team couldn't be learned.
  if (team->IsTeamNotFound()) team->data = {};
  const bool hasChangedMeanwhile = TeamManager::Changes() != changesBefore;  // The player has joined or left a team.
  // A reply that was overtaken by a change still goes to this caller, but keeping it would show
  // the former team to later callers as well.
  if (!hasChangedMeanwhile) AddOnlineDataCache(Cached::MyTeamFullInfo, *team);
  co_return team;
}

// An absent key and an empty value both give "", so callers can't tell them apart.
std::string OnlineManager::GetMyInfoValue(const MyTeamInfo& myInfo, const std::string& key) {
  auto pair = std::ranges::find(myInfo.keyVals, key, &MyTeamKeyVal::k);
  return pair == myInfo.keyVals.end() ? "" : pair->v;
}

Task<std::string> OnlineManager::GetGameToken() {
  std::string token = GetOnlineDataCache<std::string>(Cached::GameToken).value_or("");
  // An empty kept token counts as none, so the server is asked again. Callers get "" when there is
  // no reply.
  if (!token.empty()) co_return token;
  std::optional<GameTokenResponse> reply = co_await Fetch<GameTokenResponse>(GetGameURL(GET_GAME_TOKEN));
  if (!reply) co_return "";
  AddOnlineDataCache(Cached::GameToken, reply->accessToken);
  co_return reply->accessToken;
}

// ---- Looking at others

Task<std::optional<std::vector<TeamFindInfo>>> OnlineManager::GetFindTeamAll(ePage page) {
  auto known = GetOnlineDataCache<std::vector<TeamFindInfo>>(Cached::FindTeamInfo);
  // The first page is answered with the whole list gathered so far, which may span several pages.
  if (page == ePage::First && known) co_return known;
  if (!known) totalAvailableTeam = 0;  // Earlier pages were dropped, so the list begins anew.

  // Remembered so that the check after the wait can tell whether the list has moved on.
  const int skip = totalAvailableTeam;
  std::vector<std::string> values = {std::to_string(GameData::I->MaxLevelPlayed()), std::to_string(CurrentLeague()),
                                     std::to_string(TEAMS_PAGE), std::to_string(skip)};
  std::optional<TeamFindData> reply = co_await Ask<TeamFindData>("GET", GetGameURL(GET_FIND_TEAM_ALL_API, values));
  if (!reply) co_return std::nullopt;
  known = GetOnlineDataCache<std::vector<TeamFindInfo>>(Cached::FindTeamInfo);
  // Another caller may have got the page first, or the earlier pages were dropped.
  const bool isNextPage = totalAvailableTeam == skip && (known || skip == 0);
  // Example: two callers both ask with skip 100. The first appends its page and sets the position
  // to 200; the second finds 200 instead of 100 and returns the list without adding the same teams
  // twice.
  if (!isNextPage) co_return known;
  // Set before the success check, so a refused page at 100 is followed by one at 200. If the very
  // first page is refused, nothing is kept and the next call starts at 0 again.
  totalAvailableTeam = skip + TEAMS_PAGE;  // A page that the server refuses is left out.
  if (!reply->IsSuccess()) co_return std::nullopt;
  if (!known) known.emplace();
  known->insert(known->end(), reply->data.begin(), reply->data.end());
  AddOnlineDataCache(Cached::FindTeamInfo, *known);
  co_return known;
}

Task<std::optional<TeamFindData>> OnlineManager::FindTeamByName(std::string name) {
  // Search results stay out of the cache, so they don't mix with the paged list or move its
  // position.
  return Fetch<TeamFindData>(GetGameURL(GET_FIND_TEAM_SEARCH_API, {name}));
}

// Asks the server each time, so PostJoinTeam decides on the current member count.
Task<std::optional<TeamFullInfo>> OnlineManager::GetInfoTeam(std::string teamId) {
  std::string url = GetGameURL(GET_INFO_TEAM_API, {teamId, FULL_MEMBER});
  std::optional<TeamFullInfoData> reply = co_await Fetch<TeamFullInfoData>(url);
  if (!reply) co_return std::nullopt;
  co_return reply->data;
}

// ---- Muted players

void OnlineManager::BlockUser(const std::string& userId) { MutedPlayers::Mute(userId); }
void OnlineManager::UnblockUser(const std::string& userId) { MutedPlayers::Unmute(userId); }
bool OnlineManager::IsBlockUser(const std::string& userId) const { return MutedPlayers::IsMuted(userId); }
