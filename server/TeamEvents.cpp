#include "TeamEvents.h"

#include <algorithm>

#include "World.h"

namespace home {

static constexpr int MOST_POINTS = 100;  // of one call
static constexpr int64_t LATEST_PRIZE = 60 * DAY;  // for who comes back after a while

TeamEvents::Course TeamEvents::FindCourse(const std::string& type, int64_t time) {
  Course course;
  course.event = world.calendar.Find(type, time);
  if (course.event.id.empty()) throw Refusal{NotThere, "no such event"};
  course.id = course.event.id;
  course.from = course.event.from, course.to = course.event.to;
  std::string rounds = course.event.line.value("keys", json::object()).value("RoundTimes", "");
  if (rounds.empty()) return course;
  for (size_t at = 0; at < rounds.size(); at = std::min(rounds.find(';', at), rounds.size() - 1) + 1) {
    course.to = course.from + std::atoll(rounds.c_str() + at) - 1;
    if (time <= course.to || rounds.find(';', at) == rounds.npos) break;
    course.from = course.to + 1;
    course.round++;
  }
  course.id += "-" + std::to_string(course.round);
  return course;
}

int TeamEvents::Points(const Player& player, const Course& course, int64_t time) {
  if (player.computed) {
    int64_t days = std::min(time, course.to) - std::max(course.from, player.joined);
    return int(std::max<int64_t>(0, days) * (1 + Mix(Players::NumberOf(player.id), course.from) % 5) / DAY);
  }
  json row = database.One("SELECT score FROM score WHERE player = ? AND event = ?", player.id, course.id);
  return row.is_null() ? 0 : row["score"].get<int>();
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
  for (const auto& [member, points] : standing)
    rows.push_back({{"userid", member.id}, {"rank", rows.size() + 1}, {"score", points}, {"username", member.name},
                    {"avatarId", member.avatar}, {"frameId", member.frame}});
  return rows;
}

void TeamEvents::AddPoints(Transaction& change, const std::string& player, int levels, const json& infos) {
  for (const char* type : {"TeamChest", "TeamChestLeague"}) {
    Running event = world.calendar.Find(type, Now());
    if (event.id.empty()) continue;
    int64_t points = levels;
    for (const json& info : infos)
      if (info.is_object() && info.value("eventId", "") == event.id)
        points += std::clamp(info.value("score", 0), 0, MOST_POINTS) * std::clamp(info.value("mul", 1), 0, MOST_POINTS);
    if (points <= 0) continue;
    std::string id = FindCourse(type, Now()).id;
    change.Run("INSERT OR IGNORE INTO score VALUES(?, ?, 0)", player, id);
    points = std::min<int64_t>(points, MOST_POINTS);
    change.Run("UPDATE score SET score = score + ? WHERE player = ? AND event = ?", points, player, id);
  }
}

// ---- The chest

json TeamEvents::GetChest(Call& call) {
  std::string team = world.teams.Of(call.player);
  if (team.empty()) throw Refusal{NotThere, "in no team"};
  Course course = FindCourse("TeamChest", Now());
  auto standing = Standing(team, course, Now());
  int total = 0;
  for (const auto& each : standing) total += each.second;
  Row level;  // the one being filled; the last one stays full
  for (auto& row : world.content.Table(course.event.line["tables"]["ConfigURL"])) {
    level = row;
    if (total < std::atoi(row["finishScore"].c_str())) break;
  }
  json chest = {{"level", level["chestLevel"]}, {"score", total}, {"maxScore", std::atoi(level["finishScore"].c_str())},
                {"endTime", course.to}, {"serverTime", Now()}};
  return {{"lbname", "chest_ranking"}, {"data", {{"topRankings", MemberRows(standing)}, {"chestInfo", chest}}}};
}

// A gift for each full chest, for those who have helped to fill it. Those that still wait are named.
json TeamEvents::GiveChests(Transaction& change, const std::string& player, const Course& course) {
  Team team = world.teams.Find(world.teams.Of(player));
  auto standing = Standing(team.id, course, std::min(Now(), course.to));
  int total = 0, rank = 0, own = 0;
  for (size_t i = 0; i < standing.size(); i++) {
    total += standing[i].second;
    if (standing[i].first.id == player) rank = int(i) + 1, own = standing[i].second;
  }
  json ids = json::array();
  for (auto& level : world.content.Table(course.event.line["tables"]["ConfigURL"])) {
    if (own < 1 || total < std::atoi(level["finishScore"].c_str())) break;
    Row reward;  // of his rank, else of the last one that the table knows
    for (auto& row : world.content.Table(course.event.line["tables"]["ConfigRewardURL"]))
      if (row["chestLevel"] == level["chestLevel"] && (reward.empty() || std::atoi(row["rank"].c_str()) <= rank)) reward = row;
    std::string cause = course.id + "-" + level["chestLevel"];
    std::map<std::string, std::string> info = {{"sender", team.name}, {"teamIcon", std::to_string(team.icon)}};
    world.gifts.Give(change, player, {cause, Gift::Mail, Content::Items(reward), info});
    if (std::string id = world.gifts.Waiting(player, cause); !id.empty()) ids.push_back(id);
  }
  return ids;
}

json TeamEvents::GetChestGift(Transaction& change, Call& call) {
  if (world.teams.Of(call.player).empty()) throw Refusal{NotThere, "in no team"};
  return {{"giftIds", GiveChests(change, call.player, FindCourse("TeamChest", Now()))}};
}

void TeamEvents::EndChests(Transaction& change, const std::string& player) {
  if (world.teams.Of(player).empty()) return;
  for (int64_t time = Now(); time > Now() - LATEST_PRIZE; time -= DAY) {
    if (world.calendar.Find("TeamChest", time).id.empty()) continue;
    Course last = FindCourse("TeamChest", time);
    time = last.from;
    if (last.to >= Now() || !HasHelped(player, last)) continue;
    GiveChests(change, player, last);
    return;
  }
}

// ---- The league

// All teams as they stood then. Who has filled his chest in a round begins the next one a league higher.
std::vector<TeamEvents::League> TeamEvents::Leagues(int64_t time) {
  Course course = FindCourse("TeamChestLeague", time);
  auto levels = world.content.Table(course.event.line["tables"]["ConfigURL"]);
  std::map<std::string, League> leagues;
  for (const Team& team : world.teams.All()) leagues[team.id].team = team;
  std::vector<Player> players = world.players.Everybody(time);
  for (int64_t moment = course.event.from; moment <= time;) {
    Course round = FindCourse("TeamChestLeague", moment);
    for (auto& [id, league] : leagues) {
      if (league.score >= league.finish && league.finish) league.level = league.next;
      league.score = 0;
      for (auto& row : levels)
        if (league.level.empty() || row["chestLevel"] == league.level) {
          league.level = row["chestLevel"], league.next = row["chestNextLevel"];
          league.finish = std::atoi(row["finishScore"].c_str());
          break;
        }
    }
    for (const Player& each : players) {
      auto league = leagues.find(each.team);
      if (league != leagues.end()) league->second.score += Points(each, round, std::min(time, round.to));
    }
    if (round.to + 1 <= moment) break;
    moment = round.to + 1;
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
  Course course = FindCourse("TeamChestLeague", Now());
  std::vector<League> leagues = Leagues(Now());
  const League& own = *std::find_if(leagues.begin(), leagues.end(), [&](const League& each) { return each.team.id == team; });
  json info = {{"level", own.level}, {"score", own.score}, {"maxScore", own.finish}, {"endTime", course.event.to},
               {"endRoundTime", course.to}, {"round", course.round}, {"serverTime", Now()}};
  if (board == "chestleague_myteam")
    return {{"data", {{"topRankings", MemberRows(Standing(team, course, Now()))}, {"info", info}}}};
  json rows = json::array();
  for (const League& each : leagues)
    if (each.level == own.level)
      rows.push_back({{"teamid", each.team.id}, {"rank", rows.size() + 1}, {"name", each.team.name}, {"icon", each.team.icon},
                      {"type", each.team.type}, {"score", each.score}, {"up", each.score >= each.finish ? 1 : 0}});
  return {{"data", {{"topRankings", rows}, {"info", info}}}};
}

void TeamEvents::EndRound(Transaction& change, const std::string& player) {
  std::string team = world.teams.Of(player);
  if (team.empty() || world.calendar.Find("TeamChestLeague", Now()).id.empty()) return;
  Course last = FindCourse("TeamChestLeague", Now());
  int64_t end = Now();
  do {
    end = last.from - 1;
    if (end < Now() - LATEST_PRIZE || world.calendar.Find("TeamChestLeague", end).id.empty()) return;
    last = FindCourse("TeamChestLeague", end);
  } while (!HasHelped(player, last));
  if (world.gifts.Had(player, last.id)) return;
  std::string level;
  std::map<std::string, int> places;
  std::vector<League> leagues = Leagues(end);
  for (const League& each : leagues) {
    places[each.level]++;
    if (each.team.id == team) {
      level = each.level;
      break;
    }
  }
  Row reward;
  for (auto& row : world.content.Table(last.event.line["tables"]["ConfigRewardURL"]))
    if (row["chestLevel"] == level && (reward.empty() || std::atoi(row["rank"].c_str()) <= places[level])) reward = row;
  if (reward.empty()) return;
  std::map<std::string, std::string> info = {{"rank", std::to_string(places[level])}, {"sender", "Rollix"}};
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

void TeamEvents::ShareGift(Transaction& change, const std::string& buyer, const json& report) {
  std::string team = world.teams.Of(buyer), pack = ReadKey(report, "pack"), window = ReadKey(report, "eventId");
  Running offer;
  for (int64_t time = Now(); time > Now() - LATEST_PRIZE && (offer.id.empty() || offer.id != window); time -= DAY)
    offer = world.calendar.Find("TeamGift", time);
  if (team.empty() || offer.id.empty() || offer.id != window) return;

  json items = json::array();
  for (auto& row : world.content.Table(offer.line["tables"]["ConfigURL"])) {
    if (row["offerType"] != pack || row["isOwner"] != "false") continue;
    int kind = Content::RewardKind(row["rewardType"]), way = Content::RewardWay(row["addType"]);
    items.push_back({{"rewardType", kind}, {"amount", std::atoi(row["amount"].c_str())}, {"addType", way}});
  }
  std::string cause = "teamgift-" + window + "-" + pack + "-" + buyer;
  if (items.empty() || !change.Run("INSERT OR IGNORE INTO score VALUES(?, ?, 1)", buyer, cause)) return;
  std::map<std::string, std::string> info = {{"sender", world.players.NameOf(buyer)},
                                             {"avatar", std::to_string(world.players.AvatarOf(buyer))},
                                             {"teamIcon", std::to_string(world.teams.Find(team).icon)}};
  for (const Player& mate : world.teams.Members(team))
    if (!mate.computed && mate.id != buyer) world.gifts.Give(change, mate.id, {cause, Gift::TeamGift, items, info});
  world.chat.Notice(change, team, BOUGHT_TEAM_GIFT, buyer);
}

}  // namespace home
