#include "online/api/OnlineManager.h"

#include "menus/main/IconNotifyManager.h"

using enum eOnlineCacheType;

static constexpr const char* POST_SCORE_API = "/api/leaderboards/postScore";
static constexpr const char* GET_GLOBAL_RANKING_API =
    "/api/leaderboards/getGlobalRankings?eventName={0}&season={1}&limit={2}&skip={3}";
static constexpr const char* GET_LOCAL_RANKING_API = "/api/leaderboards/getLocalRankings?eventName={0}&limit={1}&skip={2}";
static constexpr const char* GET_HALL_OF_FAME_API = "/api/leaderboards/historyFrames";
static constexpr const char* GET_EVENT_INFO_API = "/api/leaderboards/info?eventName={0}";
static constexpr const char* LEVEL_SCORE_API = "/api/user/levelScores?level={0}";

static constexpr const char *PLAYERS = "leaderboard_player", *TEAMS = "leaderboard_team";
static constexpr const char *CURRENT_SEASON = "", *LAST_SEASON = "lastSeason";
static constexpr int PAGE = 100, MAX_TOTAL_RANKING_PLAYER = 1000;
static constexpr size_t HALL_OF_FAME = 12;

// ---- Scores

Task<bool> OnlineManager::PostScore(int amountStar, std::vector<ScoreBodyDataAddInfo> infos) {
  if (!CanRequestAPI()) co_return false;
  ClearOnlineDataCache();
  std::string body = Json::Write(ScoreBodyData{ProfileTotalStar(), ProfileLevelMax(), amountStar, infos});
  std::optional<ResponsePostScore> reply = co_await Ask<ResponsePostScore>("POST", GetGameURL(POST_SCORE_API), body);
  if (!reply) co_return false;
  if (reply->IsSuccess() && reply->data.notifyMark > 0) EventServerIconNotifyMark(reply->data.notifyMark);
  co_return reply->IsSuccess();
}

Task<std::optional<LevelScoresResponse>> OnlineManager::GetRandomUserScores(int level) {
  std::optional<LevelScoresResponse> reply;
  if (!CanRequestAPI()) co_return reply;
  std::string url = GetGameURL(LEVEL_SCORE_API, {std::to_string(level)});
  reply = co_await Ask<LevelScoresResponse>("GET", url);
  if (reply && !reply->IsSuccess() && !reply->IsServerNotReady()) reply.reset();
  co_return reply;
}

// ---- Players

OnlineManager::PlayerRanking OnlineManager::Which(bool isGlobal, bool isCurrentSeason) {
  if (!isGlobal) return {LocalRankPlayer, &OnlineManager::totalLocalPlayer};
  if (isCurrentSeason) return {GlobalRankCurrentPlayer, &OnlineManager::totalGlobalCurrentPlayer};
  return {GlobalRankLastPlayer, &OnlineManager::totalGlobalLastPlayer};
}

std::optional<RankingPlayerData> OnlineManager::GetRankingPlayerCache(bool isGlobal, bool isCurrentSeason) const {
  return GetOnlineDataCache<RankingPlayerData>(Which(isGlobal, isCurrentSeason).cache);
}

// The last page was full, and there is room for more.
bool OnlineManager::CanLoadMorePlayerCache(int amount, bool isGlobal, bool isCurrentSeason) const {
  return this->*Which(isGlobal, isCurrentSeason).total <= amount && amount < MAX_TOTAL_RANKING_PLAYER;
}

Task<std::optional<RankingPlayerData>> OnlineManager::GetRankingPlayerOnline(bool isLoadNewData, bool isGlobal,
                                                                             bool isCurrentSeason) {
  PlayerRanking which = Which(isGlobal, isCurrentSeason);
  std::optional<RankingPlayerData> known = GetRankingPlayerCache(isGlobal, isCurrentSeason);
  if (!isLoadNewData && known) co_return known;
  if (!known) this->*which.total = 0;  // a page without those before it would begin with place 1
  if (!CanRequestAPI()) co_return std::nullopt;

  int skip = this->*which.total;
  std::string from = std::to_string(skip), limit = std::to_string(PAGE);
  std::string url = isGlobal
                        ? GetGameURL(GET_GLOBAL_RANKING_API, {PLAYERS, isCurrentSeason ? CURRENT_SEASON : LAST_SEASON, limit, from})
                        : GetGameURL(GET_LOCAL_RANKING_API, {PLAYERS, limit, from});
  std::optional<RankingPlayerData> reply = co_await Ask<RankingPlayerData>("GET", url, "", UWROptions::Account(10));
  if (!reply || !reply->IsSuccess()) co_return std::nullopt;

  known = GetRankingPlayerCache(isGlobal, isCurrentSeason);
  if (this->*which.total != skip) co_return known;  // somebody else has asked for this page too
  if (!known && skip > 0) co_return std::nullopt;  // those before it have gone meanwhile
  this->*which.total = skip + PAGE;
  if (!known) known = reply;
  else known->topRankings.insert(known->topRankings.end(), reply->topRankings.begin(), reply->topRankings.end());
  AddOnlineDataCache(which.cache, *known);
  co_return known;
}

// ---- Teams and past seasons

std::optional<RankingTeamData> OnlineManager::GetRankingTeamCache(bool isCurrentSeason) const {
  return GetOnlineDataCache<RankingTeamData>(isCurrentSeason ? RankCurrentTeam : RankLastTeam);
}
Task<std::optional<RankingTeamData>> OnlineManager::GetRankingTeamOnline(bool isCurrentSeason) {
  if (!CanRequestAPI()) co_return std::nullopt;
  std::string url = GetGameURL(GET_GLOBAL_RANKING_API,
                               {TEAMS, isCurrentSeason ? CURRENT_SEASON : LAST_SEASON, std::to_string(PAGE), "0"});
  std::optional<RankingTeamData> reply = co_await Ask<RankingTeamData>("GET", url);
  if (!reply || !reply->IsSuccess()) co_return std::nullopt;
  AddOnlineDataCache(isCurrentSeason ? RankCurrentTeam : RankLastTeam, *reply);
  co_return reply;
}

std::optional<OnlineHallOfFameData> OnlineManager::GetHallOfFameCache() const {
  return GetOnlineDataCache<OnlineHallOfFameData>(HallOfFame);
}
Task<std::optional<OnlineHallOfFameData>> OnlineManager::GetHallOfFameOnline() {
  if (!CanRequestAPI()) co_return std::nullopt;
  std::optional<OnlineHallOfFameData> reply = co_await Ask<OnlineHallOfFameData>("GET", GetGameURL(GET_HALL_OF_FAME_API));
  if (!reply || !reply->IsSuccess()) co_return std::nullopt;
  std::ranges::reverse(reply->data);
  if (reply->data.size() > HALL_OF_FAME) reply->data.resize(HALL_OF_FAME);
  AddOnlineDataCache(HallOfFame, *reply);
  co_return reply;
}

// ---- The season

// Without an answer the known season stays: it tells its end by itself.
Task<> OnlineManager::UpdateEventRanking() {
  if (!CanRequestAPI()) co_return;
  std::string url = GetGameURL(GET_EVENT_INFO_API, {PLAYERS});
  std::optional<OnlineEventData> reply = co_await Ask<OnlineEventData>("GET", url);
  if (!reply || !reply->IsSuccess()) co_return;
  OnlineEventInfo before = std::exchange(Data.EventRanking, reply->data.eventInfo);
  SetIsShowNotifyRanking(!Data.EventRanking.IsSame(before) || IsShowNotifyRanking());
  SetDataChanged();
}

void OnlineManager::SetIsShowNotifyRanking(bool show) {
  if (Data.IsShowNotifyRanking != show) {
    Change(Data.IsShowNotifyRanking, show);
    if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::RANKING);
  }
  EventOnUpdateNotifyRanking(show);
}
