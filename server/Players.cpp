#include "Players.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <ctime>
#include <set>

#include "Files.h"
#include "World.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

static constexpr int COMPUTED = 500, NEWCOMERS = 50;
static constexpr const char* COMPUTED_ID = "neighbour-";

// ---- Months, which are the seasons

static std::string Format(int64_t time, const char* form) {
  time_t seconds = time;
  tm parts{};
  char text[40];
  return {text, ::strftime(text, sizeof text, form, ::gmtime_r(&seconds, &parts))};
}
static std::string DateTime(int64_t time) { return Format(time, "%Y-%m-%d %H:%M:%S"); }
// The first second of the month in which a time lies, or of a month so much later.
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
std::string Players::Month(int64_t time, int later) { return Format(MonthStart(time, later), "%Y-%m"); }

// ---- Players

// The names that computed players may have. The game has the same list, for the rivals in its events.
const std::vector<Players::Name>& Players::Names() const {
  if (names.empty()) {
    const json& lists = world.content.ReadJson(world.options.assets + "/Configs/EventBotNameConfig.json");
    for (const json& list : lists.value("Items", json::array()))
      for (const json& name : list.at("NameList")) names.push_back({name});
  }
  if (areNamesCompared) return names;
  areNamesCompared = true;
  holders.clear();
  for (const json& row : database.Rows("SELECT id, username FROM player ORDER BY rowid"))
    holders.emplace(PlayerText::ToCompare(row["username"].get<std::string>()), row["id"]);
  for (Name& each : names) each.isTaken = holders.contains(PlayerText::ToCompare(each.text));
  return names;
}

int Players::NumberOf(const std::string& computed) { return std::atoi(computed.c_str() + std::string_view(COMPUTED_ID).size()); }

// From the best computed player down, each gets another name of the list. When all have been used, they come again in small
// letters, and after that with a number behind them. No computed player is called like somebody who plays: such a one gets the
// next name that is free, also with a number.
std::string Players::ComputedName(int number) const {
  constexpr size_t STEP = 73;  // through the list, so that neighbours in the ranking don't have neighbouring names
  const std::vector<Name>& all = Names();
  if (all.empty()) return "";
  size_t rank = size_t(COMPUTED - 1 - number);
  size_t first = rank * STEP % all.size(), skipped = 0;
  while (all[(first + skipped) % all.size()].isTaken && skipped < all.size()) skipped++;
  const std::string& name = all[(first + skipped) % all.size()].text;

  bool isThirdTime = rank >= 2 * all.size(), isSecondTime = rank >= all.size();
  if (isThirdTime || skipped > 0) return name + std::to_string(10 + Mix(number, 7) % 90);
  return isSecondTime ? Text::Lower(name) : name;
}

// Newcomers are spread evenly below the level at which teams open. The others get closer to each other towards that level, so
// there are few at the top.
int Players::FirstLevel(int number) {
  if (number < NEWCOMERS) return 1 + number * (TEAMS_OPEN - 1) / NEWCOMERS;
  return TEAMS_OPEN + int(400 * std::pow(double(number - NEWCOMERS) / (COMPUTED - NEWCOMERS), 2));
}

// In each week a player wins one to five levels a day, at a pace of 1. What is left of a level at a week's end is lost.
int Players::Won(const Player& computed, int64_t from, int64_t to) {
  int64_t first = FIRST_MONDAY + (from - FIRST_MONDAY) / WEEK * WEEK;
  auto wonBy = [&](int64_t time) {
    int levels = 0;
    for (int64_t monday = first; monday < time; monday += WEEK) {
      double aDay = computed.pace * (1 + Mix(NumberOf(computed.id), monday) % 5);
      levels += int(double(std::min(WEEK, time - monday)) * aDay / DAY);
    }
    return levels;
  };
  return from < to ? wonBy(to) - wonBy(from) : 0;
}

int Players::LevelOf(const Player& computed, int64_t time) const {
  constexpr int HIGHEST = 9999;
  int number = NumberOf(computed.id);
  // Until `paced`, older servers gave each player a pace that had nothing to do with the team.
  double days = std::floor(double(std::min(time, world.paced) - world.born) / DAY);
  double quickness = double(37 * number % 100) / 100;
  int wonBefore = int(std::floor(10 * std::pow(quickness, 3) * days));
  return std::clamp(FirstLevel(number) + wonBefore + Won(computed, world.paced, time), 1, HIGHEST);
}

Player Players::Computed(int number) const {
  static const char* COUNTRIES[] = {"us", "de", "gb", "fr", "jp", "br", "kr", "it", "es", "tr", "vn", "id", "pl", "mx"};
  Player player;
  player.id = COMPUTED_ID + std::to_string(number);
  player.name = ComputedName(number);
  constexpr int AVATARS = 15;
  player.avatar = int(Mix(number, AVATARS) % AVATARS);
  player.country = number % 3 == 0 ? world.options.country : COUNTRIES[size_t(number) % std::size(COUNTRIES)];
  player.computed = true;
  return player;
}

static int64_t WeekOf(int64_t time) { return (time - FIRST_MONDAY) / WEEK; }

std::vector<Player> Players::Everybody(int64_t time) {
  std::vector<Player> players;
  for (int number = COMPUTED - 1; number >= 0; number--) players.push_back(Computed(number));
  world.teams.PutIntoTeams(players, time);
  int64_t week = WeekOf(time), monday = FIRST_MONDAY + week * WEEK;
  for (Player& each : players) {
    int number = NumberOf(each.id);
    each.level = LevelOf(each, time);
    each.stars = int(each.level * (2 + double(number % 10) / 10));
    each.league = LeagueOf(each.level);
    int64_t helpsSince = std::max(monday, each.joined);
    each.help = int(Mix(number, week) % 25 * uint64_t(time - helpsSince) / WEEK);
  }
  // For a month that is over, the database knows only what people had reached at its end.
  bool isThisMonth = time >= MonthStart(Now());
  std::vector<json> rows = isThisMonth ? database.Rows("SELECT player.*, IFNULL(times, 0) AS helps FROM player "
                                                       "LEFT JOIN helped ON player = id AND week = ? WHERE username <> ''",
                                                       WeekOf(time))
                                       : database.Rows("SELECT player.*, stars AS totalStar, levels AS levelMax, MAX(month) "
                                                       "FROM player JOIN season ON player = id "
                                                       "WHERE username <> '' AND month <= ? GROUP BY id",
                                                       Month(time));
  for (const json& row : rows)
    players.push_back({.id = row["id"],
                       .name = row["username"],
                       .country = row["country"],
                       .team = row["team"],
                       .avatar = row["avatarId"],
                       .frame = row["frameId"],
                       .stars = row["totalStar"],
                       .level = row["levelMax"],
                       .league = row["league"],
                       .help = row.value("helps", 0),
                       .joined = row["joined"],
                       .leads = row["role"] == Teams::Head && row["team"] != ""});
  return players;
}

void Players::CountHelp(Transaction& change, const std::string& helper) {
  change.Run("UPDATE player SET helpScore = helpScore + 1 WHERE id = ?", helper);
  change.Run("INSERT INTO helped VALUES(?, ?, 1) ON CONFLICT(player, week) DO UPDATE SET times = times + 1", helper, WeekOf(Now()));
}

std::string Players::NameOf(const std::string& player) {
  json row = database.One("SELECT username FROM player WHERE id = ?", player);
  if (!row.is_null()) return row["username"];
  return player.starts_with(COMPUTED_ID) ? Computed(NumberOf(player)).name : "Rollix";
}

std::string Players::NameFor(const std::string& player, const std::string& wished) {
  Names();  // brings `holders` up to date
  auto isFree = [&](const std::string& name) {
    auto holder = holders.find(PlayerText::ToCompare(name));
    return holder == holders.end() || holder->second == player;
  };
  std::string name = wished;
  for (int number = 2; !isFree(name); number++) name = wished + std::to_string(number);
  return name;
}

void Players::MaskNames(Transaction& change) {
  for (auto [read, write] : {std::pair("SELECT id, username AS name FROM player", "UPDATE player SET username = ? WHERE id = ?"),
                             {"SELECT id, name FROM team", "UPDATE team SET name = ? WHERE id = ?"}})
    for (const json& each : database.Rows(read)) {
      const std::string name = each["name"], masked = world.words.Masked(name);
      if (masked != name) change.Run(write, masked, each["id"]);
    }
}

int Players::AvatarOf(const std::string& player) {
  json row = database.One("SELECT avatarId FROM player WHERE id = ?", player);
  if (!row.is_null()) return row["avatarId"];
  return player.starts_with(COMPUTED_ID) ? Computed(NumberOf(player)).avatar : 0;
}

int Players::BestLevel(const std::string& player) {
  // A player from before this rule has no row in `best`.
  return database.One("SELECT MAX(IFNULL((SELECT level FROM best WHERE player = id), levelMax), "
                      "IFNULL((SELECT MAX(levels) FROM season WHERE player = id), 0)) AS level FROM player WHERE id = ?",
                      player)["level"];
}

void Players::HandOnBest(Transaction& change, const std::string& from, const std::string& to) {
  change.Run("INSERT OR REPLACE INTO brought VALUES(?, ?)", to, std::max({BestLevel(from), Brought(from), Brought(to)}));
}

int Players::Brought(const std::string& player) {
  json row = database.One("SELECT level FROM brought WHERE player = ?", player);
  return row.is_null() ? 0 : row["level"].get<int>();
}

void Players::SaveScore(Transaction& change, const Call& call, int totalStar, int levelMax, const json& infos) {
  const std::string& player = call.player;
  const std::string team = world.teams.Of(player);
  int before = BestLevel(player), brought = Brought(player);
  if (levelMax >= brought) before = std::max(before, brought);
  bool isNew = before == 0;  // the player's levels were won before this server knew of them
  int64_t won = world.limits.CountLevels(change, call.Person(), isNew ? 0 : levelMax - before);
  if (!team.empty()) world.teamEvents.AddPoints(change, player, won, infos);

  // The team hears of every tenth level. But invented levels, which don't count, would push the team's talk out of its room.
  int tenth = levelMax / 10 * 10;
  bool isReached = tenth > before && before + won >= tenth;
  if (isReached && !isNew) world.chat.Notice(change, team, REACHED_LEVEL, player, tenth);

  change.Run("INSERT INTO best VALUES(?, ?) ON CONFLICT(player) DO UPDATE SET level = excluded.level WHERE level <> excluded.level",
             player, std::max(before, levelMax));
  change.Run("UPDATE player SET totalStar = ?1, levelMax = ?2 WHERE id = ?3 AND (totalStar, levelMax) <> (?1, ?2)", totalStar,
             levelMax, player);
  change.Run("INSERT INTO season VALUES(?, ?, ?, ?) ON CONFLICT(player, month) DO UPDATE SET stars = excluded.stars, "
             "levels = excluded.levels WHERE (stars, levels) <> (excluded.stars, excluded.levels)",
             player, Month(Now()), totalStar, levelMax);
}

void Players::Forget(Transaction& change, const std::string& player) {
  world.teams.Leave(change, player);
  for (const char* sql :
       {"DELETE FROM gift WHERE player = ?", "DELETE FROM score WHERE player = ?", "DELETE FROM entered WHERE player = ?",
        "DELETE FROM ran WHERE player = ?", "DELETE FROM helped WHERE player = ?", "DELETE FROM expelled WHERE player = ?",
        "DELETE FROM season WHERE player = ?", "DELETE FROM best WHERE player = ?", "DELETE FROM brought WHERE player = ?",
        "DELETE FROM heard WHERE player = ?", "DELETE FROM player WHERE id = ?"})
    change.Run(sql, player);
  world.teamEvents.Forget(change, player);
  change.Run("INSERT INTO player(id, country) VALUES(?, ?)", player, world.options.country);  // the player's game may still call
  OnNamesChanged();
}

void Players::Delete(Transaction& change, const Call& call) {
  const std::string player = call.player, name = NameOf(player), team = world.teams.Of(player);
  Forget(change, player);
  world.teams.Forget(change, player, team);
  world.chat.Forget(change, player);
  world.mates.Forget(change, player);
  world.gifts.ForgetSender(change, name);
  // Each new copy takes a moment in which all others wait. Somebody who deletes again and again has to wait for the next one.
  if (world.limits.Count(change, call.Person(), "deletion")) change.Then([this] { database.RenewCopy(); });
}

// ---- Rankings

std::vector<Player> Players::Ranking(int64_t time, const std::string& country) {
  std::vector<Player> players = Everybody(time);
  if (!country.empty()) std::erase_if(players, [&](const Player& each) { return each.country != country; });
  std::stable_sort(players.begin(), players.end(), [](const Player& a, const Player& b) { return a.stars > b.stars; });
  return players;
}

std::vector<Team> Players::TeamRanking(int64_t time) {
  std::vector<Team> teams = world.teams.All();
  for (const Player& each : Everybody(time))
    for (Team& team : teams)
      if (team.id == each.team) team.stars += each.stars;
  std::stable_sort(teams.begin(), teams.end(), [](const Team& a, const Team& b) { return a.stars > b.stars; });
  return teams;
}

json Players::PlayerRow(const Player& player, int rank, const std::vector<Team>& teams) {
  auto found = std::find_if(teams.begin(), teams.end(), [&](const Team& each) { return each.id == player.team; });
  const Team team = found == teams.end() ? Team() : *found;
  return {{"userid", player.id},       {"rank", rank},
          {"username", player.name},   {"avatarId", player.avatar},
          {"frameId", player.frame},   {"countryCode", player.country},
          {"totalStar", player.stars}, {"levelMax", player.level},
          {"teamid", team.id},         {"teamName", team.name},
          {"teamType", team.type},     {"teamIcon", team.icon}};
}

json Players::TeamRow(const Team& team, int rank) {
  return {{"teamid", team.id},          {"rank", rank},       {"name", team.name}, {"icon", team.icon}, {"type", team.type},
          {"chestLevel", team.Chest()}, {"score", team.stars}};
}

// The page of a ranking that a game asks for, and the place of the player, or of the player's team.
json Players::RankingReply(Call& call, int64_t time, const std::string& country) {
  int skip = call.AskedNumber("skip", 0, 100000), limit = call.AskedNumber("limit", 0, 100);
  std::vector<Team> teams = world.teams.All();
  json rows = json::array(), own = PlayerRow({}, 0, teams);
  auto add = [&](const auto& list, const std::string& ownId, auto makeRow) {
    for (int i = 0; i < int(list.size()); i++) {
      const auto& each = list[size_t(i)];
      int rank = i + 1;
      if (!ownId.empty() && each.id == ownId) own = makeRow(each, rank);
      if (i >= skip && i < skip + limit) rows.push_back(makeRow(each, rank));
    }
  };
  if (call.Asked("eventName") == "leaderboard_team") {
    own = TeamRow({}, 0);
    add(TeamRanking(time), world.teams.Of(call.player), [&](const Team& team, int rank) { return TeamRow(team, rank); });
  } else {
    add(Ranking(time, country), call.player, [&](const Player& player, int rank) { return PlayerRow(player, rank, teams); });
  }
  return {{"memberRanking", own},
          {"topRankings", rows},
          {"startDate", DateTime(MonthStart(time))},
          {"endDate", DateTime(MonthStart(time, 1))}};
}

json Players::GetGlobalRanking(Call& call) {
  return RankingReply(call, call.Asked("season") == "lastSeason" ? MonthStart(Now()) - 1 : Now(), "");
}
json Players::GetLocalRanking(Call& call) {
  return RankingReply(call, Now(), database.One("SELECT country FROM player WHERE id = ?", call.player)["country"]);
}

json Players::GetSeason(Call&) {
  int64_t end = MonthStart(Now(), 1);
  return {{"data",
           {{"eventInfo",
             {{"status", "started"},
              {"enable", true},
              {"eventName", "season-" + Month(Now())},
              {"eventStartTime", MonthStart(Now())},
              {"eventEndTime", end},
              {"eventLockTime", end}}}}}};
}

// The first three of each month in the last half year, the oldest month first. Computed players also have places in months
// before the server's first start.
json Players::GetHallOfFame(Call&) {
  constexpr int MONTHS = 6;
  json months = json::array();
  std::vector<Team> teams = world.teams.All();
  for (int ago = MONTHS; ago > 0; ago--) {
    int64_t end = MonthStart(Now(), 1 - ago);
    std::vector<Player> best = Ranking(end - 1);
    json tops = json::array();
    for (int i = 0; i < 3 && i < int(best.size()); i++) tops.push_back(PlayerRow(best[size_t(i)], i + 1, teams));
    months.push_back({{"startDate", DateTime(MonthStart(end - 1))}, {"endDate", DateTime(end)}, {"tops", tops}});
  }
  return {{"data", months}};
}

json Players::PostScore(Transaction& change, Call& call) {
  world.accounts.CheckHash(call);
  int stars = int(call.Number("totalStar", 0, 30000)), level = int(call.Number("levelMax", 0, 9999));
  SaveScore(change, call, stars, level, call.body["infos"]);
  return {{"data", {{"notifyMark", world.gifts.NotifyMark(call.player)}}}};
}

// The score that brings all stars in a level. 0 for levels behind the last one, which are older levels once more.
int Players::StarScore(int level) const {
  const json& order = world.content.ReadJson(world.options.assets + "/Configs/LevelConfigList.json");
  for (const json& entry : order.value("levelSortingData", json::array())) {
    if (entry.value("levelIndex", 0) != level) continue;
    std::string file = world.options.assets + "/Levels/Normal/" + std::to_string(entry.value("levelConfigIndex", 0)) + ".txt";
    json config = json::parse(ReadFile(file), nullptr, false, true);
    if (config.is_object() && !config.value("starScore", json::array()).empty()) return config["starScore"].back();
  }
  return 0;
}

// The last edition of the game's levels in which this one was replaced by another; 0 if it never was. Scores in copies from an
// older edition belong to the old level.
int Players::EditionOf(int level) const {
  const json& replaced = world.content.ReadJson(world.options.assets + "/Configs/ReplacedLevels.json");
  int edition = 0, last = 0;
  for (const json& each : replaced.value("editions", json::array())) {
    edition++;
    for (const json& number : each.value("replaced", json::array()))
      if (number == level) last = edition;
  }
  return last;
}

// The best scores of other people in this level, which the copies of their accounts tell. Teammates come first, then the best.
json Players::RealScores(const std::string& player, int level) {
  constexpr int MOST = 20;
  json scores = json::array();
  int best = StarScore(level);
  for (const json& row :
       database.Rows("SELECT player.id, username, avatarId, frameId, "
                     "MIN(CAST(json_extract(data, '$.bestScores[' || ?1 || ']') AS INTEGER), 999999999) AS score FROM backup "
                     "JOIN account ON account.id = backup.account JOIN player ON player.id = account.player "
                     "WHERE player.id <> ?2 AND username <> '' AND levelMax >= ?3 AND json_valid(data) AND score > 0 "
                     "AND COALESCE(json_extract(data, '$.levelEdition'), 0) >= ?5 "
                     "ORDER BY team <> '' AND team = (SELECT team FROM player WHERE id = ?2) DESC, score DESC LIMIT ?4",
                     std::max(level, 1) - 1, player, level, MOST, EditionOf(level)))
    scores.push_back({{"userid", row["id"]},
                      {"username", row["username"]},
                      {"avatarId", row["avatarId"]},
                      {"frameId", row["frameId"]},
                      {"bestScoreRate", best ? std::max(1, int(std::lround(100.0 * row["score"].get<int>() / best))) : 100},
                      {"bestScore", row["score"]}});  // older games read only the rate
  return scores;
}

// Other players' scores in a level: those of people, and of eight computed players who have come so far. For the same level
// these are always the same.
json Players::GetLevelScores(Call& call) {
  constexpr int SHOWN = 8, LEFT_AT_TOP = 20;
  world.accounts.CheckHash(call);
  int level = call.AskedNumber("level", 0, 9999);
  int first = 0;  // the first computed player who has come so far; in very high levels, the best ones count as such
  while (first < COMPUTED - LEFT_AT_TOP && FirstLevel(first) < level) first++;

  json scores = RealScores(call.player, level);
  std::set<int> chosen;
  for (int place = 0; place < SHOWN; place++) {
    uint32_t mix = Mix(level, place);
    int number = first + int(mix % uint32_t(COMPUTED - first));
    while (chosen.contains(number)) number = number + 1 < COMPUTED ? number + 1 : first;
    chosen.insert(number);
    Player player = Computed(number);
    scores.push_back({{"userid", player.id},
                      {"username", player.name},
                      {"avatarId", player.avatar},
                      {"frameId", player.frame},
                      {"bestScoreRate", 40 + int(mix >> 12) % 121},
                      {"bestScore", 0}});
  }
  return {{"data", {{"level", level}, {"bestScores", scores}}}};
}

// ---- The end of a season

void Players::TellRanks(Transaction& change, const std::string& room, const std::vector<Player>& members) {
  constexpr int PLACES = 10;
  int64_t end = MonthStart(Now()) - 1;
  json told = database.One("SELECT month FROM told WHERE room = ?", room);
  if (told == json{{"month", Month(end)}}) return;
  change.Run("INSERT OR REPLACE INTO told VALUES(?, ?)", room, Month(end));
  world.teams.ChooseHeads(change);  // a month's end is also when a captain who stays away is replaced
  if (told.is_null()) return;       // the team is new

  std::vector<Player> all = Ranking(end), local = all;
  std::erase_if(local, [&](const Player& each) { return each.country != world.options.country; });
  // False: the member isn't among the first ten of this ranking.
  auto tell = [&](const Player& member, const std::vector<Player>& ranking, const char* kind) {
    for (int i = 0; i < PLACES && i < int(ranking.size()); i++) {
      if (ranking[size_t(i)].id != member.id) continue;
      json body = {{"nid", REACHED_RANK}, {"userId", member.id}, {"name", member.name}, {"lv", 0}, {"rank", i + 1}, {"note", kind}};
      world.chat.Say(change, room, member.id, ROOM_NOTICE, body, Now());
      return true;
    }
    return false;
  };
  for (const Player& each : members) {
    bool isTold = tell(each, all, "total");
    if (!isTold) tell(each, local, "normal");
  }
}

void Players::EndSeason(Transaction& change, const std::string& player) {
  json last = database.One("SELECT CAST(strftime('%s', MAX(month) || '-01', '+1 month') AS INTEGER) - 1 AS second FROM season "
                           "WHERE player = ? AND month <= ?",
                           player, Month(Now(), -1));
  if (!last["second"].is_number()) return;  // the player is new this month
  int64_t end = last["second"];
  std::string cause = "season-" + Month(end);
  if (world.gifts.Had(player, cause + "-global")) return;
  const json& rewards = world.content.Read("rewards.json");
  if (!rewards.contains("places")) return;  // a designer's mistake: the prizes come once it is mended

  auto give = [&](const char* which, Gift::eSource source, const auto& list, const std::string& id) {
    for (int i = 0; i < int(list.size()); i++) {
      if (id.empty() || list[size_t(i)].id != id) continue;
      const json& places = rewards["places"];
      // Each entry holds for the places up to `to`, and the last one for all others.
      auto place = std::find_if(places.begin(), places.end(), [&](const json& each) { return i < each.value("to", INT_MAX); });
      if (place == places.end()) continue;
      std::map<std::string, std::string> info = {{"rank", std::to_string(i + 1)}, {"starttime", std::to_string(MonthStart(end))}};
      world.gifts.Give(change, player, {cause + which, source, place->at("items"), info});
    }
  };
  std::vector<Player> all = Ranking(end);
  give("-global", Gift::GlobalRank, all, player);
  std::string country = database.One("SELECT country FROM player WHERE id = ?", player)["country"];
  std::erase_if(all, [&](const Player& each) { return each.country != country; });
  give("-local", Gift::LocalRank, all, player);
  give("-team", Gift::TeamRank, TeamRanking(end), world.teams.Of(player));
}

}  // namespace home
