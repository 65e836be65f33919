#include "online/api/OnlineManager.h"

#include "framework/core/SaveGameManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "social/chat/service/ChatManager.h"

static constexpr const char* POST_CREATE_TEAM_API = "/api/team/create";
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

static constexpr const char* FULL_MEMBER = "1";
static constexpr int TEAMS_PAGE = 100;

using Cached = eOnlineCacheType;

// ---- Entering and leaving

// Without an answer nobody knows whether it has worked: the next look at the team asks the server.
template <class T>
static bool HasAnswered(const std::optional<T>& reply) {
  if (!reply) OnlineManager::I->ClearOnlineDataCache({Cached::MyTeamFullInfo});
  return reply.has_value();
}

void OnlineManager::EnterTeam(const MyTeamFullInfoData& team) {
  TeamManager::MannualUpdateMyTeamInfo(team.data, team.info);
  SetDateJoinTeam(DateTime::UtcNow().Format());
  ClearOnlineDataCache({Cached::RankCurrentTeam, Cached::GlobalRankCurrentPlayer, Cached::GlobalRankLastPlayer});
  AddOnlineDataCache(Cached::MyTeamFullInfo, team);
}

Task<bool> OnlineManager::PostCreateTeam(TeamBodyData body) {
  if (!CanRequestAPI()) co_return false;
  while (IsFoundingTeam || !TeamToPay().empty()) {  // he has left the wait for another one, or its answer was lost
    co_await Until([this] { return !IsFoundingTeam; });
    if (TeamToPay().empty()) break;
    bool known = co_await TeamManager::AskForMyTeamInfo();
    if (!known) co_return false;
  }
  if (TeamManager::IsInTeam()) co_return true;  // that one stands, and is paid: one tap more founds no second one
  TeamManager::BeginFounding(body.name);
  co_await SaveGameManager::I->SaveAsync();
  std::optional<MyTeamFullInfoData> reply = co_await Ask<MyTeamFullInfoData>("POST", GetGameURL(POST_CREATE_TEAM_API),
                                                                             Json::Write(body));
  TeamManager::EndFounding(reply && !reply->IsSuccess());
  if (!HasAnswered(reply)) co_return false;
  if (reply->IsAlreadyInTeam()) {
    bool known = co_await TeamManager::AskForMyTeamInfo();
    co_return known;
  }
  if (reply->IsSuccess()) EnterTeam(*reply);
  co_return reply->IsSuccess();
}

Task<bool> OnlineManager::PostJoinTeam(std::string teamId) {
  if (!CanRequestAPI()) co_return false;
  std::string body = Json::Write(TeamIdInfo{teamId});
  std::optional<MyTeamFullInfoData> reply = co_await Ask<MyTeamFullInfoData>("POST", GetGameURL(POST_JOIN_TEAM_API), body);
  if (!HasAnswered(reply)) co_return false;
  if (reply->IsAlreadyInTeam()) {
    bool known = co_await TeamManager::AskForMyTeamInfo();
    co_return known;
  }
  if (reply->IsSuccess()) EnterTeam(*reply);
  co_return reply->IsSuccess();
}

Task<std::optional<std::string>> OnlineManager::PostLeaveTeam() {
  if (!CanRequestAPI()) co_return std::nullopt;
  std::string left = TeamManager::TeamID(), name = TeamManager::TeamName(), joined = DateJoinTeam();
  IsLeavingTeam = true;
  std::optional<ServerResponseData> reply = co_await Ask<ServerResponseData>("POST", GetGameURL(POST_LEAVE_TEAM_API));
  IsLeavingTeam = false;
  if (!HasAnswered(reply) || !reply->IsSuccess()) co_return std::nullopt;
  GameTracking::TrackingTeamLeave("leave", name, joined);
  if (TeamManager::IsInTeam() && TeamManager::TeamID() != left) co_return name;  // he is in the next one already
  TeamManager::LeaveTeam();
  UpdateGiftData();  // what he gave for open requests comes back
  co_return name;
}

// ---- Running the own team

Task<bool> OnlineManager::PostKickMember(std::string memberId) {
  if (!CanRequestAPI()) co_return false;
  std::string body = Json::Write(UserIdInfo{memberId});
  std::optional<TeamFullInfoData> reply = co_await Ask<TeamFullInfoData>("POST", GetGameURL(POST_KICK_MEMBER_API), body);
  if (!reply || !reply->IsSuccess()) co_return false;
  ClearOnlineDataCache({Cached::MyTeamFullInfo});
  if (TeamManager::IsPlayerInTeam(reply->data.teamid)) TeamManager::MannualUpdateMyTeamInfo(reply->data, std::nullopt);
  co_return true;
}

Task<bool> OnlineManager::PutEditTeam(TeamBodyData body) {
  if (!CanRequestAPI()) co_return false;
  std::optional<TeamIdData> reply = co_await Ask<TeamIdData>("PUT", GetGameURL(PUT_UPDATE_TEAM_API), Json::Write(body));
  if (!reply || !reply->IsSuccess()) co_return false;
  ClearOnlineDataCache({Cached::MyTeamFullInfo});
  Save();
  co_return true;
}

Task<std::optional<MyTeamFullInfoData>> OnlineManager::GetMyTeamInfo() {
  std::optional<MyTeamFullInfoData> team = GetOnlineDataCache<MyTeamFullInfoData>(Cached::MyTeamFullInfo);
  if (team || !CanRequestAPI()) co_return team;
  std::string url = GetGameURL(GET_INFO_MY_TEAM_API, {FULL_MEMBER});
  team = co_await Ask<MyTeamFullInfoData>("GET", url);
  if (!team || (!team->IsSuccess() && !team->IsTeamNotFound())) co_return std::nullopt;
  if (team->IsTeamNotFound()) team->data = {};
  if (!TeamManager::IsMyTeamInfoUpdated) AddOnlineDataCache(Cached::MyTeamFullInfo, *team);  // else he has joined or left one since
  co_return team;
}

std::string OnlineManager::GetMyInfoValue(const MyTeamInfo& myInfo, const std::string& key) {
  auto pair = std::ranges::find(myInfo.keyVals, key, &MyTeamKeyVal::k);
  return pair == myInfo.keyVals.end() ? "" : pair->v;
}

Task<std::string> OnlineManager::GetGameToken() {
  std::string token = GetOnlineDataCache<std::string>(Cached::GameToken).value_or("");
  if (!token.empty() || !CanRequestAPI()) co_return token;
  std::optional<GameTokenResponse> reply = co_await Ask<GameTokenResponse>("GET", GetGameURL(GET_GAME_TOKEN));
  if (!reply || !reply->IsSuccess()) co_return "";
  AddOnlineDataCache(Cached::GameToken, reply->accessToken);
  co_return reply->accessToken;
}

// ---- Looking at others

Task<std::optional<std::vector<TeamFindInfo>>> OnlineManager::GetFindTeamAll(bool isLoadNewData) {
  auto known = GetOnlineDataCache<std::vector<TeamFindInfo>>(Cached::FindTeamInfo);
  if (!isLoadNewData && known) co_return known;
  if (!isLoadNewData) totalAvailableTeam = 0;
  if (!CanRequestAPI()) co_return std::nullopt;

  int skip = totalAvailableTeam;
  std::vector<std::string> values = {std::to_string(GameData::I->MaxLevelPlayed()), std::to_string(CurrentLeague()),
                                     std::to_string(TEAMS_PAGE), std::to_string(skip)};
  std::optional<TeamFindData> reply = co_await Ask<TeamFindData>("GET", GetGameURL(GET_FIND_TEAM_ALL_API, values));
  if (!reply) co_return std::nullopt;
  known = GetOnlineDataCache<std::vector<TeamFindInfo>>(Cached::FindTeamInfo);
  if (totalAvailableTeam != skip) co_return known;  // somebody else has asked for this page too
  totalAvailableTeam = skip + TEAMS_PAGE;  // also past a page that the server can't give
  if (!reply->IsSuccess()) co_return std::nullopt;
  if (!known) known.emplace();
  known->insert(known->end(), reply->data.begin(), reply->data.end());
  AddOnlineDataCache(Cached::FindTeamInfo, *known);
  co_return known;
}

Task<std::optional<TeamFindData>> OnlineManager::FindTeamByName(std::string name) {
  if (!CanRequestAPI()) co_return std::nullopt;
  std::string url = GetGameURL(GET_FIND_TEAM_SEARCH_API, {name});
  std::optional<TeamFindData> reply = co_await Ask<TeamFindData>("GET", url);
  if (reply && !reply->IsSuccess()) reply.reset();
  co_return reply;
}

Task<std::optional<TeamFullInfo>> OnlineManager::GetInfoTeam(std::string teamId) {
  if (!CanRequestAPI()) co_return std::nullopt;
  std::string url = GetGameURL(GET_INFO_TEAM_API, {teamId, FULL_MEMBER});
  std::optional<TeamFullInfoData> reply = co_await Ask<TeamFullInfoData>("GET", url);
  if (!reply || !reply->IsSuccess()) co_return std::nullopt;
  co_return reply->data;
}

// ---- Blocked players

void OnlineManager::BlockUser(const std::string& userId) {
  if (IsPlayer(userId) || IsBlockUser(userId)) return;
  ChatManager::I->Data.blockedUsers.push_back(userId);
  if (!std::ranges::count(Data.BlockList, userId)) Data.BlockList.push_back(userId);
  SetDataChanged();
  ChatManager::I->SetDataChanged();
  EventOnBlockUser();
}
void OnlineManager::UnblockUser(const std::string& userId) {
  if (!std::erase(ChatManager::I->Data.blockedUsers, userId)) return;
  std::erase(Data.BlockList, userId);
  SetDataChanged();
  ChatManager::I->SetDataChanged();
  EventOnBlockUser();
}
// Another player may have gone on with a progress that didn't want to hear him.
bool OnlineManager::IsBlockUser(const std::string& userId) const {
  return !IsPlayer(userId) && std::ranges::count(ChatManager::I->Data.blockedUsers, userId) > 0;
}
