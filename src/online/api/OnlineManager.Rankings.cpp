// OnlineManager.Rankings.cpp: scores, the rankings of players and teams, and the season to which they belong.
#include "online/api/OnlineManager.h"

#include "menus/home/IconNotifyManager.h"
#include "online/accounts/AccountCopy.h"

using enum eOnlineCacheType;

static constexpr const char* POST_SCORE_API = "/api/leaderboards/postScore";
static constexpr const char* GET_GLOBAL_RANKING_API =
    "/api/leaderboards/getGlobalRankings?eventName={0}&season={1}&limit={2}&skip={3}";
static constexpr const char* GET_LOCAL_RANKING_API = "/api/leaderboards/getLocalRankings?eventName={0}&limit={1}&skip={2}";
static constexpr const char* GET_HALL_OF_FAME_API = "/api/leaderboards/historyFrames";
static constexpr const char* GET_EVENT_INFO_API = "/api/leaderboards/info?eventName={0}";
static constexpr const char* LEVEL_SCORE_API = "/api/user/levelScores?level={0}";

// The names of two rankings on the server.
static constexpr const char *OF_PLAYERS = "leaderboard_player", *OF_TEAMS = "leaderboard_team";
// Values for the season parameter of GET_GLOBAL_RANKING_API, shared by the player and team
// rankings. The local ranking takes no season.
static constexpr const char *CURRENT_SEASON = "", *LAST_SEASON = "lastSeason";
// Also the step by which askedPlayers grows. Limit and step have to stay equal, or pages would
// overlap or leave gaps.
static constexpr int RANKS_PAGE = 100;  // players or teams on one page
static constexpr int MAX_TOTAL_RANKING_PLAYER = 1000;
static constexpr int PLAYERS_TIMEOUT = 10;  // seconds
static constexpr size_t SEASONS_IN_HALL = 12;

// ---- Scores

Task<bool> OnlineManager::PostScore(int amountStar, std::vector<ScoreBodyDataAddInfo> infos) {
  if (!CanRequestAPI()) co_return false;
  // Cached lists go before the score is sent, so they are gone even if the request fails.
  // GetRankingPlayerOnline then finds no list and starts again from the first place.
  ClearOnlineDataCache();
  std::string body = Json::Write(ScoreBodyData{ProfileTotalStar(), ProfileLevelMax(), amountStar, infos});
  std::optional<ResponsePostScore> reply = co_await Ask<ResponsePostScore>("POST", GetGameURL(POST_SCORE_API), body);
  if (!reply) co_return false;
  if (reply->IsSuccess() && reply->data.notifyMark > 0) EventServerIconNotifyMark(reply->data.notifyMark);
  co_return reply->IsSuccess();
}

Task<std::optional<LevelScoresResponse>> OnlineManager::GetRandomUserScores(int level) {
  // The copy's hash is changing meanwhile, and the server would refuse a question with the old one.
  co_await Until([] { return !AccountCopy::IsUploading(); });
  std::string url = GetGameURL(LEVEL_SCORE_API, {std::to_string(level)});
  std::optional<LevelScoresResponse> reply = co_await Ask<LevelScoresResponse>("GET", url);
  // A failed answer becomes none, except "server not ready", which is passed on. So a caller that
  // gets a value still has to check it for success.
  if (reply && !reply->IsSuccess() && !reply->IsServerNotReady()) reply.reset();
  co_return reply;
}

// ---- Players

static eOnlineCacheType CacheOf(ePlayerRanking ranking) {
  switch (ranking) {
    case ePlayerRanking::CurrentSeason: return GlobalRankCurrentPlayer;
    case ePlayerRanking::LastSeason: return GlobalRankLastPlayer;
    // Local ends up here, and so would any ranking added later without a case of its own: it would
    // share the local list's cache.
    default: return LocalRankPlayer;
  }
}

static std::string URLOfPage(ePlayerRanking ranking, int skip) {
  const std::string limit = std::to_string(RANKS_PAGE), from = std::to_string(skip);
  if (ranking == ePlayerRanking::Local) return OnlineManager::GetGameURL(GET_LOCAL_RANKING_API, {OF_PLAYERS, limit, from});
  const char* season = ranking == ePlayerRanking::CurrentSeason ? CURRENT_SEASON : LAST_SEASON;
  return OnlineManager::GetGameURL(GET_GLOBAL_RANKING_API, {OF_PLAYERS, season, limit, from});
}

std::optional<RankingPlayerData> OnlineManager::GetRankingPlayerCache(ePlayerRanking ranking) const {
  return GetOnlineDataCache<RankingPlayerData>(CacheOf(ranking));
}

bool OnlineManager::CanLoadMorePlayerCache(int amount, ePlayerRanking ranking) const {
  // askedPlayers counts the places asked for, not those received. After one page it is 100: a list
  // of 100 may go on, while a list of 73 shows that the server had no more. At 1000 players
  // loading stops in any case.
  const bool isLastPageFull = amount >= askedPlayers.Get(ranking);
  return isLastPageFull && amount < MAX_TOTAL_RANKING_PLAYER;
}

Task<std::optional<RankingPlayerData>> OnlineManager::GetRankingPlayerOnline(ePage page, ePlayerRanking ranking) {
  std::optional<RankingPlayerData> known = GetRankingPlayerCache(ranking);
  // The cached list may already hold several pages, and it is given back whole.
  if (page == ePage::First && known) co_return known;
  if (!known) askedPlayers[ranking] = 0;  // Earlier pages were dropped, so the list begins anew with the first place.

  // Kept from before the wait, because another caller may raise askedPlayers while the server
  // answers.
  const int skip = askedPlayers[ranking];
  std::string url = URLOfPage(ranking, skip);
  std::optional<RankingPlayerData> reply = co_await Ask<RankingPlayerData>("GET", url, "", UWROptions::Account(PLAYERS_TIMEOUT));
  // askedPlayers hasn't moved yet, so the next call asks for the same page again.
  if (!reply || !reply->IsSuccess()) co_return std::nullopt;

  // Read again after the wait: adding to the older list could lose a page that came in meanwhile.
  known = GetRankingPlayerCache(ranking);
  // Another caller may have got the page first, or the earlier pages were dropped.
  const bool isNextPage = askedPlayers[ranking] == skip && (known || skip == 0);
  // Say two callers both ask with skip 100. The first answer raises askedPlayers to 200, so the
  // second no longer matches and gets the cached list, without the page being added twice.
  if (!isNextPage) co_return known;
  // Grows by a full page even if fewer players came. CanLoadMorePlayerCache recognises the end of
  // the ranking by this difference.
  askedPlayers[ranking] = skip + RANKS_PAGE;
  if (!known) known = reply;
  else known->topRankings.insert(known->topRankings.end(), reply->topRankings.begin(), reply->topRankings.end());
  AddOnlineDataCache(CacheOf(ranking), *known);
  co_return known;
}

// ---- Teams and past seasons

std::optional<RankingTeamData> OnlineManager::GetRankingTeamCache(bool isCurrentSeason) const {
  return GetOnlineDataCache<RankingTeamData>(isCurrentSeason ? RankCurrentTeam : RankLastTeam);
}
Task<std::optional<RankingTeamData>> OnlineManager::GetRankingTeamOnline(bool isCurrentSeason) {
  // Teams have a single page, so skip is fixed at 0 and nothing is appended.
  std::string url = GetGameURL(GET_GLOBAL_RANKING_API,
                               {OF_TEAMS, isCurrentSeason ? CURRENT_SEASON : LAST_SEASON, std::to_string(RANKS_PAGE), "0"});
  std::optional<RankingTeamData> reply = co_await Fetch<RankingTeamData>(url);
  if (reply) AddOnlineDataCache(isCurrentSeason ? RankCurrentTeam : RankLastTeam, *reply);
  co_return reply;
}

std::optional<OnlineHallOfFameData> OnlineManager::GetHallOfFameCache() const {
  return GetOnlineDataCache<OnlineHallOfFameData>(HallOfFame);
}
Task<std::optional<OnlineHallOfFameData>> OnlineManager::GetHallOfFameOnline() {
  std::optional<OnlineHallOfFameData> reply = co_await Fetch<OnlineHallOfFameData>(GetGameURL(GET_HALL_OF_FAME_API));
  if (!reply) co_return std::nullopt;
  // Turned round before the cut, so the entries at the end of the server's list survive. Of 15
  // seasons, the 15th to the 4th remain, in that order.
  std::ranges::reverse(reply->data);
  if (reply->data.size() > SEASONS_IN_HALL) reply->data.resize(SEASONS_IN_HALL);
  AddOnlineDataCache(HallOfFame, *reply);
  co_return reply;
}

// ---- The season

// Without an answer the known season stays. It has its end noted, so everybody sees when it is over.
Task<> OnlineManager::UpdateEventRanking() {
  std::string url = GetGameURL(GET_EVENT_INFO_API, {OF_PLAYERS});
  std::optional<OnlineEventData> reply = co_await Fetch<OnlineEventData>(url);
  if (!reply) co_return;
  const OnlineEventInfo& season = reply->data.eventInfo;
  // Has to be compared before the next line overwrites the known season.
  const bool isNewSeason = !season.IsSame(Data.EventRanking);
  Data.EventRanking = season;
  // A notice that is already on stays on when the season is unchanged; this call never switches it
  // off.
  SetIsShowNotifyRanking(isNewSeason || IsShowNotifyRanking());
  SetDataChanged();
}

void OnlineManager::SetIsShowNotifyRanking(bool show) {
  if (Data.IsShowNotifyRanking != show) {
    Change(Data.IsShowNotifyRanking, show);
    if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::RANKING);
  }
  // Sent even if the value is the same as before, unlike the icon's update.
  EventOnUpdateNotifyRanking(show);
}
