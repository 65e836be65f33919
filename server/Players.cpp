// The other players, rankings, seasons and gifts. Some 300 players are computed from their number and the day: they grow as
// people do, and nothing of them is stored.
#include <algorithm>
#include <cmath>

#include "HomeServer.h"

static constexpr int COMPUTED = 300;
static constexpr int64_t DAY = 86400, WEEK = 7 * DAY;
static constexpr int64_t MONDAY = 1704067200;

// ---- Months, which are the seasons

static std::string Format(int64_t time, const char* form) {
  time_t seconds = time;
  tm parts{};
  char text[40];
  return {text, ::strftime(text, sizeof text, form, ::gmtime_r(&seconds, &parts))};
}
static std::string Month(int64_t time) { return Format(time, "%Y-%m"); }
// Its first second; so many months later.
static int64_t MonthStart(int64_t time, int later = 0) {
  time_t seconds = time;
  tm parts{};
  ::gmtime_r(&seconds, &parts);
  tm first{};
  first.tm_year = parts.tm_year;
  first.tm_mon = parts.tm_mon + later;
  first.tm_mday = 1;
  return ::timegm(&first);
}

// ---- Players

HomeServer::Player HomeServer::Computed(int number, int64_t time) const {
  static const char* COUNTRIES[] = {"us", "de", "gb", "fr", "jp", "br", "kr", "it", "es", "tr", "vn", "id", "pl", "mx"};
  double days = std::floor(double(time - born) / DAY), quickness = double(37 * number % 100) / 100;
  Player player;
  player.id = "neighbour-" + std::to_string(number);
  if (size_t count = names.size()) {
    player.name = names[size_t(number) * 73 % count];
    if (size_t round = size_t(number) / count) player.name += std::to_string(round + 1);
  }
  player.avatar = int(Mix(number, 15) % 15);  // mates look different
  player.country = number % 3 == 0 ? options.country : COUNTRIES[size_t(number) % std::size(COUNTRIES)];
  double level = 1 + std::floor(400 * std::pow(double(number) / COMPUTED, 3)) + std::floor(10 * std::pow(quickness, 3) * days);
  player.level = int(std::clamp(level, 1.0, 9999.0));
  player.stars = int(player.level * (2 + double(number % 10) / 10));
  player.league = std::min(4, player.level / 100);
  player.computed = true;
  int64_t week = (time - MONDAY) / WEEK, inWeek = (time - MONDAY) % WEEK;
  player.help = int(Mix(number, week) % 25 * uint64_t(inWeek) / WEEK);
  return player;
}

std::vector<HomeServer::Player> HomeServer::Everybody(int64_t time) {
  std::vector<Player> players;
  for (int i = 0; i < COMPUTED; i++) players.push_back(Computed(i, time));
  PutIntoTeams(players, time);
  bool now = time >= MonthStart(Now());
  for (const json& row : now ? database.Rows("SELECT * FROM player WHERE username <> ''")
                             : database.Rows("SELECT player.*, stars AS totalStar, levels AS levelMax, MAX(month) FROM player JOIN season ON player = id "
                                             "WHERE username <> '' AND month <= ? GROUP BY id", Month(time)))
    players.push_back({row["id"], row["username"], row["country"], row["team"], row["avatarId"], row["frameId"], row["totalStar"], row["levelMax"], row["league"],
                       row["helpScore"], row["joined"], row["role"] == 1 && row["team"] != "", false});
  return players;
}

void HomeServer::SaveScore(const std::string& player, int totalStar, int levelMax, const json& infos) {
  int before = database.One("SELECT levelMax FROM player WHERE id = ?", player)["levelMax"];
  if (!TeamOf(player).empty()) AddPoints(player, levelMax - before, infos);
  if (levelMax / 10 > before / 10 && before > 0) Notice(TeamOf(player), REACHED_LEVEL, player, levelMax / 10 * 10);
  database.Run("UPDATE player SET totalStar = ?, levelMax = ? WHERE id = ?", totalStar, levelMax, player);
  database.Run("INSERT OR REPLACE INTO season VALUES(?, ?, ?, ?)", player, Month(Now()), totalStar, levelMax);
}

// ---- Rankings

std::vector<HomeServer::Player> HomeServer::Ranking(int64_t time, const std::string& country) {
  std::vector<Player> players = Everybody(time);
  if (!country.empty()) std::erase_if(players, [&](const Player& each) { return each.country != country; });
  std::stable_sort(players.begin(), players.end(), [](const Player& a, const Player& b) { return a.stars > b.stars; });
  return players;
}

std::vector<HomeServer::Team> HomeServer::TeamRanking(int64_t time) {
  std::vector<Team> teams = Teams();
  for (const Player& each : Everybody(time))
    for (Team& team : teams)
      if (team.id == each.team) team.stars += each.stars;
  std::stable_sort(teams.begin(), teams.end(), [](const Team& a, const Team& b) { return a.stars > b.stars; });
  return teams;
}

json HomeServer::PlayerRow(const Player& player, int rank, const std::vector<Team>& teams) {
  auto found = std::find_if(teams.begin(), teams.end(), [&](const Team& each) { return each.id == player.team; });
  const Team team = found == teams.end() ? Team() : *found;
  return {{"userid", player.id}, {"rank", rank}, {"username", player.name}, {"avatarId", player.avatar}, {"frameId", player.frame},
          {"countryCode", player.country}, {"totalStar", player.stars}, {"levelMax", player.level}, {"teamid", team.id},
          {"teamName", team.name}, {"teamType", team.type}, {"teamIcon", team.icon}};
}
json HomeServer::TeamRow(const Team& team, int rank) {
  return {{"teamid", team.id}, {"rank", rank}, {"name", team.name}, {"icon", team.icon}, {"type", team.type},
          {"chestLevel", team.Chest()}, {"score", team.stars}};
}

json HomeServer::RankingReply(Call& call, int64_t time, const std::string& country) {
  int skip = call.AskedNumber("skip", 0, 100000), limit = call.AskedNumber("limit", 0, 100);
  std::vector<Team> teams = Teams();
  json rows = json::array(), own = PlayerRow({}, 0, teams);
  auto add = [&](const auto& list, const std::string& id, auto makeRow) {
    for (int i = 0; i < int(list.size()); i++) {
      if (!id.empty() && list[size_t(i)].id == id) own = makeRow(list[size_t(i)], i + 1);
      if (i >= skip && i < skip + limit) rows.push_back(makeRow(list[size_t(i)], i + 1));
    }
  };
  if (call.Asked("eventName") == "leaderboard_team") {
    own = TeamRow({}, 0);
    add(TeamRanking(time), TeamOf(call.player), [&](const Team& team, int rank) { return TeamRow(team, rank); });
  } else {
    add(Ranking(time, country), call.player, [&](const Player& player, int rank) { return PlayerRow(player, rank, teams); });
  }
  const char* form = "%Y-%m-%d %H:%M:%S";
  return {{"memberRanking", own}, {"topRankings", rows}, {"startDate", Format(MonthStart(time), form)}, {"endDate", Format(MonthStart(time, 1), form)}};
}

json HomeServer::GetGlobalRanking(Call& call) {
  return RankingReply(call, call.Asked("season") == "lastSeason" ? MonthStart(Now()) - 1 : Now(), "");
}
json HomeServer::GetLocalRanking(Call& call) {
  return RankingReply(call, Now(), database.One("SELECT country FROM player WHERE id = ?", call.player)["country"]);
}

json HomeServer::GetSeason(Call&) {
  int64_t end = MonthStart(Now(), 1);
  return {{"data", {{"eventInfo", {{"status", "started"}, {"enable", true}, {"eventName", "season-" + Month(Now())},
                                   {"eventStartTime", MonthStart(Now())}, {"eventEndTime", end}, {"eventLockTime", end}}}}}};
}

// The last half year, oldest first; the neighbours have played before this player came.
json HomeServer::GetHallOfFame(Call&) {
  json months = json::array();
  std::vector<Team> teams = Teams();
  for (int ago = 6; ago > 0; ago--) {
    int64_t end = MonthStart(Now(), 1 - ago);
    std::vector<Player> best = Ranking(end - 1);
    json tops = json::array();
    for (int i = 0; i < 3 && i < int(best.size()); i++) tops.push_back(PlayerRow(best[size_t(i)], i + 1, teams));
    const char* form = "%Y-%m-%d %H:%M:%S";
    months.push_back({{"startDate", Format(MonthStart(end - 1), form)}, {"endDate", Format(end, form)}, {"tops", tops}});
  }
  return {{"data", months}};
}

json HomeServer::PostScore(Call& call) {
  CheckHash(call);
  SaveScore(call.player, int(call.Number("totalStar", 0, 30000)), int(call.Number("levelMax", 0, 9999)), call.body["infos"]);
  return {{"data", {{"notifyMark", NotifyMark(call.player)}}}};
}

// Eight others, the best first. The same ones each time.
json HomeServer::GetLevelScores(Call& call) {
  CheckHash(call);
  int level = call.AskedNumber("level", 0, 9999);
  json scores = json::array();
  for (int place = 0; place < 8; place++) {
    uint32_t mix = Mix(level, place);
    Player player = Computed(int(mix % COMPUTED), Now());
    scores.push_back({{"userid", player.id}, {"username", player.name}, {"avatarId", player.avatar}, {"frameId", player.frame},
                      {"bestScoreRate", 40 + int(mix >> 12) % 121}, {"bestScore", 0}});
  }
  std::sort(scores.begin(), scores.end(), [](const json& a, const json& b) { return a["bestScoreRate"] > b["bestScoreRate"]; });
  return {{"data", {{"level", level}, {"bestScores", scores}}}};
}

// ---- Gifts

bool HomeServer::Give(const std::string& player, const Gift& gift) {
  json info = json::array();
  for (const auto& [name, value] : gift.info) info.push_back({{"name", name}, {"value", value}});
  return database.Run("INSERT OR IGNORE INTO gift(id, player, cause, source, content, expires, items, info) VALUES(?, ?, ?, ?, ?, ?, ?, ?)", NewId(), player,
               gift.cause, gift.source, gift.content, Now() + 365 * DAY, gift.items.dump(), info.dump()) > 0;
}

int HomeServer::NotifyMark(const std::string& player) {
  return database.One("SELECT id FROM gift WHERE player = ? AND read = 0 AND gone = 0", player).is_null() ? 0 : 2;
}

json HomeServer::GetGifts(Call& call) {
  Tend(TeamOf(call.player));  // mates may have helped meanwhile
  EndChests(call.player);
  EndRound(call.player);
  json gifts = json::array();
  for (const json& row : database.Rows("SELECT * FROM gift WHERE player = ? AND gone = 0 AND expires > ? ORDER BY rowid LIMIT 200", call.player, Now()))
    gifts.push_back({{"giftId", row["id"]}, {"sourceType", row["source"]}, {"content", row["content"]}, {"expireTime", row["expires"]},
                     {"items", json::parse(row["items"].get<std::string>())}, {"info", json::parse(row["info"].get<std::string>())}});
  database.Run("UPDATE gift SET read = 1 WHERE player = ? AND read = 0", call.player);
  return {{"data", gifts}};
}

json HomeServer::DeleteGifts(Call& call) {
  for (const json& id : call.body["giftIds"])
    if (id.is_string()) database.Run("UPDATE gift SET gone = 1 WHERE id = ? AND player = ?", id, call.player);
  return json::object();
}

json HomeServer::GiveVersionGift(Call& call) {
  json tester = database.One("SELECT id FROM account WHERE id = ? AND tester <> ''", call.account);
  if (tester.is_null() || call.Text("name") != "version_update_gift") throw Refusal{Invalid, "testers only"};
  Give(call.player, {"version-" + std::to_string(Now() / 60), 9, Content("rewards.json").at("version"), {}});
  return json::object();
}

// Once after a season's end the team hears who of it was among the first ten.
void HomeServer::TellRanks(const std::string& room, const std::vector<Player>& members) {
  constexpr int PLACES = 10;
  int64_t end = MonthStart(Now()) - 1;
  json told = database.One("SELECT month FROM told WHERE room = ?", room);
  if (told == json{{"month", Month(end)}}) return;
  database.Run("INSERT OR REPLACE INTO told VALUES(?, ?)", room, Month(end));
  if (told.is_null()) return;  // nobody was here to hear of it

  std::vector<Player> all = Ranking(end);
  auto tell = [&](const Player& member, const std::vector<Player>& ranking, const char* kind) {
    for (int i = 0; i < PLACES && i < int(ranking.size()); i++) {
      if (ranking[size_t(i)].id != member.id) continue;
      Say(room, member.id, ROOM_NOTICE, {{"nid", REACHED_RANK}, {"userId", member.id}, {"name", member.name}, {"lv", 0}, {"rank", i + 1}, {"note", kind}}, Now());
      return true;
    }
    return false;
  };
  std::vector<Player> local = all;
  std::erase_if(local, [&](const Player& each) { return each.country != options.country; });
  for (const Player& each : members)
    if (!tell(each, all, "total")) tell(each, local, "normal");
}

void HomeServer::EndSeason(const std::string& player) {
  int64_t end = MonthStart(Now()) - 1;
  std::string month = Month(end), cause = "season-" + month;
  if (database.One("SELECT player FROM season WHERE player = ? AND month <= ?", player, month).is_null()) return;
  if (!database.One("SELECT id FROM gift WHERE player = ? AND cause = ?", player, cause + "-global").is_null()) return;

  auto give = [&](const char* which, int source, const auto& list, const std::string& id) {
    for (int i = 0; i < int(list.size()); i++) {
      if (id.empty() || list[size_t(i)].id != id) continue;
      const json& places = Content("rewards.json").at("places");
      auto place = std::find_if(places.begin(), places.end(), [&](const json& each) { return i < each.value("to", 1 << 30); });
      Give(player, {cause + which, source, place->at("items"), {{"rank", std::to_string(i + 1)}, {"starttime", std::to_string(MonthStart(end))}}});
    }
  };
  std::vector<Player> all = Ranking(end);
  give("-global", 2, all, player);
  std::string country = database.One("SELECT country FROM player WHERE id = ?", player)["country"];
  std::erase_if(all, [&](const Player& each) { return each.country != country; });
  give("-local", 1, all, player);
  give("-team", 3, TeamRanking(end), TeamOf(player));
}
