/*
 * Builds the rankings of players and teams anew for each request, and turns them into the rows
 * that games read. A moment in time picks the month: both rankings start from what Players knows
 * for that moment and sort it by stars. The calls for global and local rankings only choose time
 * and country. Answer then cuts out the page and finds the caller's own row. The hall of fame
 * takes the same ranking of players at the last second of each past month.
 */
#include "rankings/Rankings.h"

#include <algorithm>

#include "World.h"

namespace home {

Rankings::Rankings(World& world) : Part(world) {
  world.calls.Add("GET", "/api/leaderboards/info", this, &Rankings::GetSeason);
  world.calls.Add("GET", "/api/leaderboards/getGlobalRankings", this, &Rankings::GetGlobalRanking);
  world.calls.Add("GET", "/api/leaderboards/getLocalRankings", this, &Rankings::GetLocalRanking);
  world.calls.Add("GET", "/api/leaderboards/historyFrames", this, &Rankings::GetHallOfFame);
}

std::vector<Player> Rankings::OfPlayers(int64_t time, const std::string& country) {
  std::vector<Player> players = world.players.Everybody(time);
  // An empty country means no filter, so everybody stays in the ranking.
  if (!country.empty()) std::erase_if(players, [&](const Player& each) { return each.country != country; });
  // The sort is stable: players with equal stars keep the order in which Everybody gave them. They
  // still get different ranks, since a rank is simply the position in this list.
  std::ranges::stable_sort(players, std::greater(), &Player::stars);
  return players;
}

std::vector<Team> Rankings::OfTeams(int64_t time) {
  std::vector<Team> teams = world.teams.All();
  // A team's score is the sum of its members' stars at that time. Players whose team isn't in the
  // list count nowhere, and teams without members stay in the ranking.
  for (const Player& each : world.players.Everybody(time))
    for (Team& team : teams)
      if (team.id == each.team) team.stars += each.stars;
  std::ranges::stable_sort(teams, std::greater(), &Team::stars);
  return teams;
}

// ---- Rows, as games read them

static json PlayerRow(const Player& player, int rank, const std::vector<Team>& teams) {
  const auto found = std::ranges::find(teams, player.team, &Team::id);
  // Somebody without a team gets the fields of a default Team, so that each row has the same keys.
  const Team team = found == teams.end() ? Team() : *found;
  return {{"userid", player.id},       {"rank", rank},
          {"username", player.name},   {"avatarId", player.avatar},
          {"frameId", player.frame},   {"countryCode", player.country},
          {"totalStar", player.stars}, {"levelMax", player.level},
          {"teamid", team.id},         {"teamName", team.name},
          {"teamType", team.type},     {"teamIcon", team.icon}};
}

static json TeamRow(const Team& team, int rank) {
  return {{"teamid", team.id},          {"rank", rank},       {"name", team.name}, {"icon", team.icon}, {"type", team.type},
          {"chestLevel", team.Chest()}, {"score", team.stars}};
}

// ---- Calls of games

json Rankings::GetSeason(Transaction&, Call&) {
  // The first second of the next month, which serves both as the end and as the lock time.
  const int64_t end = MonthStart(Now(), 1);
  const json season = {{"status", "started"},
                       {"enable", true},
                       {"eventName", "season-" + MonthOf(Now())},
                       {"eventStartTime", MonthStart(Now())},
                       {"eventEndTime", end},
                       {"eventLockTime", end}};
  return {{"data", {{"eventInfo", season}}}};
}

json Rankings::GetGlobalRanking(Transaction&, Call& call) {
  // One second before this month starts is the last second of the month before. Answer derives its
  // start and end dates from this time too, so they fit the month that is shown.
  const bool isLastSeason = call.Asked("season") == "lastSeason";
  return Answer(call, isLastSeason ? MonthStart(Now()) - 1 : Now(), "");
}

json Rankings::GetLocalRanking(Transaction&, Call& call) {
  return Answer(call, Now(), database.One("SELECT country FROM player WHERE id = ?", call.player)["country"]);
}

// `skip` places, and then `limit` rows.
template <class Entry, class MakeRow>
static json PageOf(const std::vector<Entry>& ranking, size_t skip, size_t limit, const MakeRow& makeRow) {
  json page = json::array();
  // The rank is the place in the whole ranking, not on the page. With 25 entries, `skip` 20 and
  // `limit` 10, the page holds the indexes 20 to 24 with ranks 21 to 25. A `skip` past the end
  // gives an empty page.
  for (size_t i = skip; i < std::min(ranking.size(), skip + limit); i++) page.push_back(makeRow(ranking[i], int(i + 1)));
  return page;
}

// An empty row with the rank 0 for somebody who isn't in the ranking.
template <class Entry, class MakeRow>
static json RowOf(const std::vector<Entry>& ranking, const std::string& id, const MakeRow& makeRow) {
  // Searches the whole ranking, so the own row is there even if its place lies outside the page
  // that was asked for.
  const auto own = std::ranges::find(ranking, id, &Entry::id);
  return own == ranking.end() ? makeRow(Entry(), 0) : makeRow(*own, int(own - ranking.begin()) + 1);
}

// The page of a ranking that a game asks for, and the row of the player, or of the player's team.
json Rankings::Answer(const Call& call, int64_t time, const std::string& country) {
  const size_t skip = size_t(call.AskedNumber("skip", 0, 100000)), limit = size_t(call.AskedNumber("limit", 0, 100));
  json page, own;
  // Any other event name gets the ranking of players. The country plays no part for teams, so the
  // local call gives them the same ranking as the global one.
  if (call.Asked("eventName") == "leaderboard_team") {
    const std::vector<Team> ranking = OfTeams(time);
    page = PageOf(ranking, skip, limit, TeamRow);
    own = RowOf(ranking, world.teams.Of(call.player), TeamRow);
  } else {
    const std::vector<Player> ranking = OfPlayers(time, country);
    const std::vector<Team> teams = world.teams.All();
    // Binds the teams, so that PlayerRow fits the two-argument form that PageOf and RowOf call.
    // The teams are read once for all rows.
    auto makeRow = [&](const Player& player, int rank) { return PlayerRow(player, rank, teams); };
    page = PageOf(ranking, skip, limit, makeRow);
    own = RowOf(ranking, call.player, makeRow);
  }
  return {{"memberRanking", own},
          {"topRankings", page},
          {"startDate", DateAndTime(MonthStart(time))},
          {"endDate", DateAndTime(MonthStart(time, 1))}};
}

// The first three of each month in the last half year, the oldest month first. Neighbours also have places in months before
// the server's first start.
json Rankings::GetHallOfFame(Transaction&, Call&) {
  constexpr int MONTHS = 6;
  constexpr size_t PLACES = 3;
  // Teams are taken as they are now, and the same list serves all six months.
  const std::vector<Team> teams = world.teams.All();
  json months = json::array();
  // Counts down to 1, so the present month is left out. In July, `ago` runs from 6, January, to 1,
  // June.
  for (int ago = MONTHS; ago > 0; ago--) {
    const int64_t start = MonthStart(Now(), -ago), end = MonthStart(Now(), 1 - ago);
    // `end` is already the first second of the following month, so the ranking is taken one second
    // earlier.
    const std::vector<Player> all = OfPlayers(end - 1);
    json best = json::array();
    for (size_t i = 0; i < std::min(PLACES, all.size()); i++) best.push_back(PlayerRow(all[i], int(i + 1), teams));
    months.push_back({{"startDate", DateAndTime(start)}, {"endDate", DateAndTime(end)}, {"tops", best}});
  }
  return {{"data", months}};
}

}  // namespace home
