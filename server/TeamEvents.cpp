#include "TeamEvents.h"

#include <algorithm>

#include "World.h"

namespace home {

static constexpr const char *CHEST = "TeamChest", *LEAGUE = "TeamChestLeague";
static constexpr int MOST_POINTS = 100, MOST_GIFTS = 3;  // of one try by a developer; of one pack
static constexpr int64_t LATEST_PRIZE = 60 * DAY;  // for who comes back after a while

// The points of who has left stand under the team's own name.
static std::string FormerOf(const std::string& team) { return "former " + team; }
// And how many of them are his, by the team and the event.
static std::string LeftIn(const std::string& team, const std::string& course) { return "left " + team + " " + course; }

// Equals share the better place. Who has no point yet has a place of his own: else all would be first as a week begins.
class Places {
 public:
  int Next(int points) {  // the best first
    count++;
    if (points < 1 || points != last) place = count;
    last = points;
    return place;
  }

 private:
  int count = 0, place = 0, last = 0;
};

TeamEvents::Course TeamEvents::FindCourse(const std::string& type, int64_t time) {
  Course course;
  course.event = world.calendar.Find(type, time);
  if (course.event.id.empty()) throw Refusal{NotThere, "no such event"};
  course.from = course.event.from, course.to = course.event.to;
  std::string rounds = course.event.line.value("keys", json::object()).value("RoundTimes", "");
  // The last one lasts as long as the event, whatever its own time.
  for (size_t at = 0, end; (end = rounds.find(';', at)) != rounds.npos; at = end + 1) {
    int64_t next = course.from + std::atoll(rounds.c_str() + at);
    if (time < next) {
      course.to = std::min(course.to, next - 1);
      break;
    }
    course.from = next;
    course.round++;
  }
  course.id = course.event.line["id"].get<std::string>() + "-" + DateId(course.from);
  return course;
}

// They were named by the day on which their window began, and their number in it, until that window moved: "teamleague-20261130-3".
static constexpr const char* OLD_ROUNDS = R"(
SELECT name, 'teamleague-' || strftime('%Y%m%d', substr(name, 12, 4) || '-' || substr(name, 16, 2) || '-' || substr(name, 18, 2),
  (7 * substr(name, 21)) || ' days') AS day
FROM (SELECT event AS name FROM score UNION SELECT cause FROM gift)
WHERE name GLOB 'teamleague-????????-[0-9]' AND day IS NOT NULL)";

void TeamEvents::RenameRounds(Transaction& change) {
  for (const json& round : database.Rows(OLD_ROUNDS)) {
    change.Run("INSERT INTO score SELECT player, ?, score FROM score WHERE event = ? "
               "ON CONFLICT(player, event) DO UPDATE SET score = score + excluded.score",
               round["day"], round["name"]);
    change.Run("DELETE FROM score WHERE event = ?", round["name"]);
    change.Run("UPDATE OR IGNORE gift SET cause = ? WHERE cause = ?", round["day"], round["name"]);
  }
}

// Small teams were stronger. What one had reached with a player in it stays.
void TeamEvents::KeepReached(Transaction& change) {
  for (const json& row : database.Rows("SELECT DISTINCT team FROM player")) {
    std::vector<Player> mates = world.teams.Members(row["team"]);
    std::erase_if(mates, [](const Player& each) { return !each.computed; });
    if (mates.empty() || world.teams.Find(row["team"]).founded) continue;
    for (const char* type : {CHEST, LEAGUE})
      for (int64_t time = Now(); time > Now() - LATEST_PRIZE; time -= DAY) {
        if (world.calendar.Find(type, time).id.empty()) continue;
        Course course = FindCourse(type, time);
        int64_t to = std::min(Now(), course.to), missing = 0;
        for (Player mate : mates) {
          missing -= Players::Won(mate, course.from, to);
          mate.pace = std::min(2.0, 10.0 / double(mates.size()));
          missing += Players::Won(mate, course.from, to);
        }
        AddScore(change, FormerOf(row["team"]), course.id, missing);
        time = course.from;
      }
  }
}

std::vector<TeamEvents::Course> TeamEvents::Rounds(const std::string& type, int64_t time) {
  std::vector<Course> rounds;
  for (int64_t moment = world.calendar.Find(type, time).from; moment <= time; moment = rounds.back().to + 1)
    rounds.push_back(FindCourse(type, moment));
  return rounds;
}

int TeamEvents::Points(const Player& player, const Course& course, int64_t time) {
  if (player.computed) return Players::Won(player, std::max(course.from, player.joined), std::min(time, course.to));
  json row = database.One("SELECT score FROM score WHERE player = ? AND event = ?", player.id, course.id);
  return row.is_null() ? 0 : row["score"].get<int>();
}

int TeamEvents::PointsOfFormer(const std::string& team, const Course& course) {
  return Points({.id = FormerOf(team)}, course, course.to);
}

int TeamEvents::Total(const std::string& team, const Standings& standing, const Course& course) {
  int total = PointsOfFormer(team, course);
  for (const auto& each : standing) total += each.second;
  return total;
}

static std::string Before(const std::string& course) { return course + "-before"; }

void TeamEvents::OnEnter(Transaction& change, const std::string& player, const std::string& team) {
  for (const char* type : {CHEST, LEAGUE}) {
    if (world.calendar.Find(type, Now()).id.empty()) continue;
    Course course = FindCourse(type, Now());
    if (type == CHEST) {
      int total = Total(team, Standing(team, course, Now()), course);
      change.Run("INSERT OR REPLACE INTO score VALUES(?, ?, ?)", player, Before(course.id), total);
    }
    std::string left = LeftIn(team, course.id);
    int own = Points({.id = player}, {.id = left}, Now());
    change.Run("UPDATE score SET score = score - ? WHERE player = ? AND event = ?", own, FormerOf(team), course.id);
    change.Run("UPDATE OR REPLACE score SET event = ? WHERE player = ? AND event = ?", course.id, player, left);
  }
}

void TeamEvents::OnLeave(Transaction& change, const Player& member) {
  if (!member.computed) {
    EndChests(change, member.id);
    EndRound(change, member.id);
    if (!world.calendar.Find(CHEST, Now()).id.empty()) GiveChests(change, member.id, FindCourse(CHEST, Now()));
  }
  for (const char* type : {CHEST, LEAGUE}) {
    if (world.calendar.Find(type, Now()).id.empty()) continue;
    for (const Course& round : Rounds(type, Now())) {
      AddScore(change, FormerOf(member.team), round.id, Points(member, round, Now()));
      change.Run("UPDATE OR REPLACE score SET event = ? WHERE player = ? AND event = ?", LeftIn(member.team, round.id), member.id,
                 round.id);
    }
  }
}

void TeamEvents::AddScore(Transaction& change, const std::string& who, const std::string& event, int64_t points) {
  if (points <= 0) return;
  change.Run("INSERT INTO score VALUES(?, ?, ?) ON CONFLICT(player, event) DO UPDATE SET score = score + excluded.score", who,
             event, points);
}

bool TeamEvents::HasHelped(const std::string& player, const Course& course) {
  return database.Has("SELECT score FROM score WHERE player = ? AND event = ? AND score > 0", player, course.id);
}

TeamEvents::Standings TeamEvents::Standing(const std::string& team, const Course& course, int64_t time) {
  Standings standing;
  for (const Player& each : world.teams.Members(team)) standing.emplace_back(each, Points(each, course, time));
  std::stable_sort(standing.begin(), standing.end(), [](const auto& a, const auto& b) { return a.second > b.second; });
  return standing;
}

static json MemberRows(const auto& standing) {
  json rows = json::array();
  Places places;
  for (const auto& [member, points] : standing)
    rows.push_back({{"userid", member.id},
                    {"rank", places.Next(points)},
                    {"score", points},
                    {"username", member.name},
                    {"avatarId", member.avatar},
                    {"frameId", member.frame}});
  return rows;
}

void TeamEvents::AddPoints(Transaction& change, const std::string& player, int64_t levels, const json& infos) {
  for (const char* type : {CHEST, LEAGUE}) {
    Running event = world.calendar.Find(type, Now());
    if (event.id.empty()) continue;
    int64_t tried = 0;
    for (const json& info : world.options.developer ? infos : json::array())
      if (info.is_object() && info.value("eventId", "") == event.id)
        tried += std::clamp(info.value("score", 0), 0, MOST_POINTS) * std::clamp(info.value("mul", 1), 0, MOST_POINTS);
    AddScore(change, player, FindCourse(type, Now()).id, levels + std::min<int64_t>(tried, MOST_POINTS));
  }
}

// ---- The chest

json TeamEvents::GetChest(Call& call) {
  std::string team = world.teams.Of(call.player);
  if (team.empty()) throw Refusal{NotThere, "in no team"};
  Course course = FindCourse(CHEST, Now());
  auto standing = Standing(team, course, Now());
  int total = Total(team, standing, course);
  Row level;  // the one being filled; the last one stays full
  for (auto& row : world.content.Table(course.event.line["tables"]["ConfigURL"])) {
    level = row;
    if (total < Content::Number(row["finishScore"])) break;
  }
  json chest = {{"level", level["chestLevel"]},
                {"score", total},
                {"maxScore", Content::Number(level["finishScore"])},
                {"endTime", course.to},
                {"serverTime", Now()}};
  return {{"lbname", "chest_ranking"}, {"data", {{"topRankings", MemberRows(standing)}, {"chestInfo", chest}}}};
}

// A gift for each chest that has been filled since he came, if he has helped. Those that still wait are named.
json TeamEvents::GiveChests(Transaction& change, const std::string& player, const Course& course) {
  json own = database.One("SELECT team, joined FROM player WHERE id = ?", player), ids = json::array();
  if (own["joined"] > course.to || !HasHelped(player, course)) return ids;
  Team team = world.teams.Find(own["team"]);
  Standings standing = Standing(team.id, course, std::min(Now(), course.to));
  int total = Total(team.id, standing, course), before = Points({.id = player}, {.id = Before(course.id)}, Now());
  Places places;
  int rank = 0;
  for (const auto& [member, points] : standing) {
    rank = places.Next(points);
    if (member.id == player) break;
  }

  for (auto& level : world.content.Table(course.event.line["tables"]["ConfigURL"])) {
    int full = Content::Number(level["finishScore"]);
    if (total < full) break;
    if (own["joined"] > course.from && before >= full) continue;
    Row reward;  // of his rank, else of the last one that the table knows
    for (auto& row : world.content.Table(course.event.line["tables"]["ConfigRewardURL"]))
      if (IsSame(row["chestLevel"], level["chestLevel"]) && (reward.empty() || Content::Number(row["rank"]) <= rank)) reward = row;
    if (reward.empty()) continue;  // the table has nothing for this chest
    json items = Content::Items(reward);
    std::string cause = course.id + "-" + level["chestLevel"];
    std::map<std::string, std::string> info = {{"sender", team.name}, {"teamIcon", std::to_string(team.icon)}};
    world.gifts.Give(change, player, {cause, Gift::Mail, items, info});
    if (std::string id = world.gifts.Waiting(player, cause); !id.empty()) ids.push_back(id);
  }
  return ids;
}

json TeamEvents::GetChestGift(Transaction& change, Call& call) {
  if (world.teams.Of(call.player).empty()) throw Refusal{NotThere, "in no team"};
  return {{"giftIds", GiveChests(change, call.player, FindCourse(CHEST, Now()))}};
}

void TeamEvents::EndChests(Transaction& change, const std::string& player) {
  if (world.teams.Of(player).empty()) return;
  for (int64_t time = Now(); time > Now() - LATEST_PRIZE; time -= DAY) {
    if (world.calendar.Find(CHEST, time).id.empty()) continue;
    Course last = FindCourse(CHEST, time);
    time = last.from;
    if (last.to >= Now() || !HasHelped(player, last)) continue;
    GiveChests(change, player, last);
    return;
  }
}

// ---- The league

// All teams as they stood then. Who has filled his chest in a round begins the next one a league higher.
std::vector<TeamEvents::League> TeamEvents::Leagues(int64_t time) {
  Course course = FindCourse(LEAGUE, time);
  auto levels = world.content.Table(course.event.line["tables"]["ConfigURL"]);
  std::map<std::string, League> leagues;
  for (const Team& team : world.teams.All()) leagues[team.id].team = team;
  std::vector<Player> players = world.players.Everybody(time);
  for (const Course& round : Rounds(LEAGUE, time)) {
    for (auto& [id, league] : leagues) {
      if (league.score >= league.finish && league.finish) league.level = league.next;
      league.score = PointsOfFormer(id, round);
      for (auto& row : levels)
        if (league.level.empty() || IsSame(row["chestLevel"], league.level)) {
          league.level = row["chestLevel"], league.next = row["chestNextLevel"];
          league.finish = Content::Number(row["finishScore"]);
          break;
        }
    }
    for (const Player& each : players) {
      auto league = leagues.find(each.team);
      if (league != leagues.end()) league->second.score += Points(each, round, std::min(time, round.to));
    }
  }
  std::vector<League> sorted;
  for (auto& [id, league] : leagues) sorted.push_back(league);
  std::stable_sort(sorted.begin(), sorted.end(), [](const League& a, const League& b) { return a.score > b.score; });
  return sorted;
}

json TeamEvents::GetRanking(Call& call) {
  std::string team = world.teams.Of(call.player), board = call.Asked("lbname");
  if (board == "chest_ranking") return GetChest(call);
  if (team.empty() || !board.starts_with("chestleague_")) throw Refusal{NotThere, "in no team"};
  Course course = FindCourse(LEAGUE, Now());
  std::vector<League> leagues = Leagues(Now());
  const League& own = *std::find_if(leagues.begin(), leagues.end(), [&](const League& each) { return each.team.id == team; });
  json info = {{"level", own.level},        {"score", own.score},    {"maxScore", own.finish}, {"endTime", course.event.to},
               {"endRoundTime", course.to}, {"round", course.round}, {"serverTime", Now()}};
  if (board == "chestleague_myteam")
    return {{"data", {{"topRankings", MemberRows(Standing(team, course, Now()))}, {"info", info}}}};
  json rows = json::array();
  Places places;
  for (const League& each : leagues)
    if (each.level == own.level)
      rows.push_back({{"teamid", each.team.id},
                      {"rank", places.Next(each.score)},
                      {"name", each.team.name},
                      {"icon", each.team.icon},
                      {"type", each.team.type},
                      {"score", each.score},
                      {"up", each.score >= each.finish ? 1 : 0}});
  return {{"data", {{"topRankings", rows}, {"info", info}}}};
}

void TeamEvents::EndRound(Transaction& change, const std::string& player) {
  std::string team = world.teams.Of(player);
  if (team.empty() || world.calendar.Find(LEAGUE, Now()).id.empty()) return;
  Course last = FindCourse(LEAGUE, Now());
  int64_t end = Now();
  do {
    end = last.from - 1;
    if (end < Now() - LATEST_PRIZE || world.calendar.Find(LEAGUE, end).id.empty()) return;
    last = FindCourse(LEAGUE, end);
  } while (!HasHelped(player, last));
  if (world.gifts.Had(player, last.id)) return;
  std::string level;
  int place = 0;
  std::map<std::string, Places> places;
  for (const League& each : Leagues(end)) {
    place = places[each.level].Next(each.score);
    level = each.level;
    if (each.team.id == team) break;
  }
  Row reward;
  for (auto& row : world.content.Table(last.event.line["tables"]["ConfigRewardURL"]))
    if (IsSame(row["chestLevel"], level) && (reward.empty() || Content::Number(row["rank"]) <= place)) reward = row;
  if (reward.empty()) return;
  std::map<std::string, std::string> info = {{"rank", std::to_string(place)}, {"sender", "Rollix"}};
  world.gifts.Give(change, player, {last.id, Gift::League, Content::Items(reward), info});
}

// ---- A gift for the whole team

// What the game's report says of the purchase.
static std::string ReadKey(const json& report, const char* name) {
  const json keys = report.value("keys", json::array()), vals = report.value("vals", json::array());
  for (size_t i = 0; i < keys.size() && i < vals.size(); i++)
    if (keys[i] == name && vals[i].is_string()) return vals[i];
  return "";
}

// None when there was no such one. They begin with the player's day, which may be ahead.
Running TeamEvents::FindSale(const std::string& type, const std::string& window) {
  for (int64_t time = Now() + DAY; time > Now() - LATEST_PRIZE; time -= DAY)
    if (Running sale = world.calendar.Find(type, time); !sale.id.empty() && (window.empty() || sale.id == window)) return sale;
  return {};
}

// Empty when the offer has no such pack.
json TeamEvents::GoodsForMates(const Running& offer, const std::string& pack) {
  json goods = json::array();
  for (auto& row : world.content.Table(offer.line["tables"]["ConfigURL"])) {
    if (row["offerType"] != pack || !IsSame(row["isOwner"], "false")) continue;
    int kind = Content::RewardKind(row["rewardType"]), way = Content::RewardWay(row["addType"]);
    int amount = Content::Number(row["amount"]);
    if (amount > 0) goods.push_back({{"rewardType", kind}, {"amount", amount}, {"addType", way}});
  }
  return goods;
}

void TeamEvents::ShareGift(Transaction& change, const Call& call, const json& report) {
  const std::string& buyer = call.player;
  std::string team = world.teams.Of(buyer), pack = ReadKey(report, "pack"), window = ReadKey(report, "eventId");
  std::string payment = ReadKey(report, "transId"), cause = "teamgift-" + payment;
  if (payment.empty()) cause += window + "-" + pack + "-" + buyer;
  bool isPass = pack == "Mission Pass";
  const char* type = isPass ? "MissionPass" : "TeamGift";
  Running sale = FindSale(type, window);
  if (team.empty() || window.empty() || sale.id.empty()) return;
  json goods = isPass ? world.content.Read("rewards.json").at("pass") : GoodsForMates(sale, pack);
  if (goods.empty() || !change.Run("INSERT OR IGNORE INTO score VALUES('', ?, 1)", cause)) return;
  std::string bought = "bought-" + pack + "-" + FindSale(type).id;
  AddScore(change, call.Person(), bought, 1);
  if (Points({.id = call.Person()}, {.id = bought}, Now()) > MOST_GIFTS) return;
  Gift gift{cause,
            isPass ? Gift::Pass : Gift::TeamGift,
            goods,
            {{"sender", world.players.NameOf(buyer)},
             {"avatar", std::to_string(world.players.AvatarOf(buyer))},
             {"teamIcon", std::to_string(world.teams.Find(team).icon)}}};
  for (const Player& mate : world.teams.Members(team))
    if (!mate.computed && mate.id != buyer) world.gifts.Give(change, mate.id, gift);
  world.chat.Notice(change, team, isPass ? BOUGHT_PASS : BOUGHT_TEAM_GIFT, buyer);
}

}  // namespace home
