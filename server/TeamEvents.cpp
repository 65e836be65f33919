// What a team does together: the chest that its members fill, and the league, where teams race in weekly rounds. A newly won
// level counts one for both. And what one of them buys for all.
#include <algorithm>

#include "HomeServer.h"

static constexpr int64_t DAY = 86400;
static constexpr int MOST_POINTS = 100;  // of one call
static constexpr int64_t LATEST_PRIZE = 60 * DAY;  // for who comes back after a while

// The scores of a team event between two moments: its whole window, or one round.
struct HomeServer::Course {
  std::string id;  // of the scores
  int64_t from = 0, to = 0;
  int round = 0;
  Running event;
};

HomeServer::Course HomeServer::FindCourse(const std::string& type, int64_t time) {
  Course course;
  course.event = FindRunning(type, time);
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

int HomeServer::Points(const Player& player, const Course& course, int64_t time) {
  if (player.computed) {
    int64_t days = std::min(time, course.to) - std::max(course.from, player.joined);
    return int(std::max<int64_t>(0, days) * (1 + Mix(std::atoi(player.id.c_str() + 10), course.from) % 5) / DAY);
  }
  json row = database.One("SELECT score FROM score WHERE player = ? AND event = ?", player.id, course.id);
  return row.is_null() ? 0 : row["score"].get<int>();
}

bool HomeServer::HasHelped(const std::string& player, const Course& course) {
  return !database.One("SELECT score FROM score WHERE player = ? AND event = ? AND score > 0", player, course.id).is_null();
}

std::vector<std::pair<HomeServer::Player, int>> HomeServer::Standing(const std::string& team, const Course& course, int64_t time) {
  std::vector<std::pair<Player, int>> standing;
  for (const Player& each : Members(team)) standing.emplace_back(each, Points(each, course, time));
  std::stable_sort(standing.begin(), standing.end(), [](const auto& a, const auto& b) { return a.second > b.second; });
  return standing;
}

static json MemberRows(const auto& standing) {
  json rows = json::array();
  for (const auto& [member, points] : standing)
    rows.push_back({{"userid", member.id}, {"rank", rows.size() + 1}, {"score", points}, {"username", member.name}, {"avatarId", member.avatar}, {"frameId", member.frame}});
  return rows;
}

void HomeServer::AddPoints(const std::string& player, int levels, const json& infos) {
  for (const char* type : {"TeamChest", "TeamChestLeague"}) {
    Running event = FindRunning(type, Now());
    if (event.id.empty()) continue;
    int64_t points = levels;
    for (const json& info : infos)
      if (info.is_object() && info.value("eventId", "") == event.id) points += std::clamp(info.value("score", 0), 0, MOST_POINTS) * std::clamp(info.value("mul", 1), 0, MOST_POINTS);
    if (points <= 0) continue;
    std::string id = FindCourse(type, Now()).id;
    database.Run("INSERT OR IGNORE INTO score VALUES(?, ?, 0)", player, id);
    database.Run("UPDATE score SET score = score + ? WHERE player = ? AND event = ?", std::min<int64_t>(points, MOST_POINTS), player, id);
  }
}

// The items of a reward table's line.
json HomeServer::Items(const std::map<std::string, std::string>& row) {
  auto split = [&](const char* name) {
    std::vector<std::string> parts(1);
    for (char letter : row.at(name))
      if (letter == ';') parts.emplace_back();
      else parts.back() += letter;
    return parts;
  };
  std::vector<std::string> kinds = split("rewardTypeList"), amounts = split("rewardAmountList"), ways = split("rewardAddTypeList");
  json items = json::array();
  for (size_t i = 0; i < kinds.size(); i++)
    items.push_back({{"rewardType", RewardKind(kinds[i])}, {"amount", std::atoi(amounts.at(i).c_str())}, {"addType", RewardWay(ways.at(i))}});
  return items;
}

// ---- The chest

json HomeServer::GetTeamChest(Call& call) {
  std::string team = TeamOf(call.player);
  if (team.empty()) throw Refusal{NotThere, "in no team"};
  Course course = FindCourse("TeamChest", Now());
  auto standing = Standing(team, course, Now());
  int total = 0;
  for (const auto& each : standing) total += each.second;
  std::map<std::string, std::string> level;  // the one being filled; the last one stays full
  for (auto& row : Table(course.event.line["tables"]["ConfigURL"])) {
    level = row;
    if (total < std::atoi(row["finishScore"].c_str())) break;
  }
  json chest = {{"level", level["chestLevel"]}, {"score", total}, {"maxScore", std::atoi(level["finishScore"].c_str())}, {"endTime", course.to}, {"serverTime", Now()}};
  return {{"lbname", "chest_ranking"}, {"data", {{"topRankings", MemberRows(standing)}, {"chestInfo", chest}}}};
}

// A gift for each full chest, for those who have helped to fill it. Those that still wait are named.
json HomeServer::GiveChests(const std::string& player, const Course& course) {
  Team team = FindTeam(TeamOf(player));
  auto standing = Standing(team.id, course, std::min(Now(), course.to));
  int total = 0, rank = 0, own = 0;
  for (size_t i = 0; i < standing.size(); i++) {
    total += standing[i].second;
    if (standing[i].first.id == player) rank = int(i) + 1, own = standing[i].second;
  }
  json ids = json::array();
  for (auto& level : Table(course.event.line["tables"]["ConfigURL"])) {
    if (own < 1 || total < std::atoi(level["finishScore"].c_str())) break;
    std::map<std::string, std::string> reward;  // of his rank, else of the last one that the table knows
    for (auto& row : Table(course.event.line["tables"]["ConfigRewardURL"]))
      if (row["chestLevel"] == level["chestLevel"] && (reward.empty() || std::atoi(row["rank"].c_str()) <= rank)) reward = row;
    std::string cause = course.id + "-" + level["chestLevel"];
    Give(player, {cause, 11, Items(reward), {{"sender", team.name}, {"teamIcon", std::to_string(team.icon)}}});
    json gift = database.One("SELECT id FROM gift WHERE player = ? AND cause = ? AND gone = 0", player, cause);
    if (!gift.is_null()) ids.push_back(gift["id"]);
  }
  return ids;
}

json HomeServer::GetTeamChestGift(Call& call) {
  if (TeamOf(call.player).empty()) throw Refusal{NotThere, "in no team"};
  return {{"giftIds", GiveChests(call.player, FindCourse("TeamChest", Now()))}};
}

// Who has not looked since the last chests were filled finds their gifts in his mail, also when others have been filled since.
void HomeServer::EndChests(const std::string& player) {
  if (TeamOf(player).empty()) return;
  for (int64_t time = Now(); time > Now() - LATEST_PRIZE; time -= DAY) {
    if (FindRunning("TeamChest", time).id.empty()) continue;
    Course last = FindCourse("TeamChest", time);
    time = last.from;
    if (last.to >= Now() || !HasHelped(player, last)) continue;
    GiveChests(player, last);
    return;
  }
}

// ---- The league

// All teams as they stood then. Who has filled his chest in a round begins the next one a league higher.
std::vector<HomeServer::League> HomeServer::Leagues(int64_t time) {
  Course course = FindCourse("TeamChestLeague", time);
  auto levels = Table(course.event.line["tables"]["ConfigURL"]);
  std::map<std::string, League> leagues;
  for (const Team& team : Teams()) leagues[team.id].team = team;
  std::vector<Player> players = Everybody(time);
  for (int64_t moment = course.event.from; moment <= time;) {
    Course round = FindCourse("TeamChestLeague", moment);
    for (auto& [id, league] : leagues) {
      if (league.score >= league.finish && league.finish) league.level = league.next;
      league.score = 0;
      for (auto& row : levels)
        if (league.level.empty() || row["chestLevel"] == league.level) {
          league.level = row["chestLevel"], league.next = row["chestNextLevel"], league.finish = std::atoi(row["finishScore"].c_str());
          break;
        }
    }
    for (const Player& each : players)
      if (auto league = leagues.find(each.team); league != leagues.end()) league->second.score += Points(each, round, std::min(time, round.to));
    if (round.to + 1 <= moment) break;
    moment = round.to + 1;
  }
  std::vector<League> sorted;
  for (auto& [id, league] : leagues) sorted.push_back(league);
  std::stable_sort(sorted.begin(), sorted.end(), [](const League& a, const League& b) { return a.score > b.score; });
  return sorted;
}

json HomeServer::GetEventRanking(Call& call) {
  std::string team = TeamOf(call.player), board = call.Asked("lbname");
  if (board == "chest_ranking") return GetTeamChest(call);
  if (team.empty() || !board.starts_with("chestleague_")) throw Refusal{NotThere, "in no team"};
  Course course = FindCourse("TeamChestLeague", Now());
  std::vector<League> leagues = Leagues(Now());
  const League& own = *std::find_if(leagues.begin(), leagues.end(), [&](const League& each) { return each.team.id == team; });
  json info = {{"level", own.level}, {"score", own.score}, {"maxScore", own.finish}, {"endTime", course.event.to}, {"endRoundTime", course.to},
               {"round", course.round}, {"serverTime", Now()}};
  if (board == "chestleague_myteam") return {{"data", {{"topRankings", MemberRows(Standing(team, course, Now()))}, {"info", info}}}};
  json rows = json::array();
  for (const League& each : leagues)
    if (each.level == own.level)
      rows.push_back({{"teamid", each.team.id}, {"rank", rows.size() + 1}, {"name", each.team.name}, {"icon", each.team.icon}, {"type", each.team.type},
                      {"score", each.score}, {"up", each.score >= each.finish ? 1 : 0}});
  return {{"data", {{"topRankings", rows}, {"info", info}}}};
}

// The prize of the last round in which he has won a level, by the team's place in its league.
void HomeServer::EndRound(const std::string& player) {
  std::string team = TeamOf(player);
  if (team.empty() || FindRunning("TeamChestLeague", Now()).id.empty()) return;
  Course last = FindCourse("TeamChestLeague", Now());
  int64_t end = Now();
  do {
    end = last.from - 1;
    if (end < Now() - LATEST_PRIZE || FindRunning("TeamChestLeague", end).id.empty()) return;
    last = FindCourse("TeamChestLeague", end);
  } while (!HasHelped(player, last));
  if (!database.One("SELECT id FROM gift WHERE player = ? AND cause = ?", player, last.id).is_null()) return;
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
  std::map<std::string, std::string> reward;
  for (auto& row : Table(last.event.line["tables"]["ConfigRewardURL"]))
    if (row["chestLevel"] == level && (reward.empty() || std::atoi(row["rank"].c_str()) <= places[level])) reward = row;
  if (!reward.empty()) Give(player, {last.id, 12, Items(reward), {{"rank", std::to_string(places[level])}, {"sender", "Rollix"}}});
}

// ---- A gift for the whole team

// Each pack counts once for a buyer in a window of the offer, whatever his game reports. Payments may come weeks late.
void HomeServer::ShareGift(const std::string& buyer, const json& report) {
  constexpr int LATEST = 60;  // days
  auto value = [&](const char* name) {
    const json keys = report.value("keys", json::array()), vals = report.value("vals", json::array());
    for (size_t i = 0; i < keys.size() && i < vals.size(); i++)
      if (keys[i] == name && vals[i].is_string()) return vals[i].get<std::string>();
    return std::string();
  };
  std::string team = TeamOf(buyer), pack = value("pack"), window = value("eventId");
  Running offer;
  for (int day = 0; day < LATEST && (offer.id.empty() || offer.id != window); day++) offer = FindRunning("TeamGift", Now() - day * DAY);
  if (team.empty() || offer.id.empty() || offer.id != window) return;
  json items = json::array();
  for (auto& row : Table(offer.line["tables"]["ConfigURL"]))
    if (row["offerType"] == pack && row["isOwner"] == "false")
      items.push_back({{"rewardType", RewardKind(row["rewardType"])}, {"amount", std::atoi(row["amount"].c_str())}, {"addType", RewardWay(row["addType"])}});
  std::string cause = "teamgift-" + window + "-" + pack + "-" + buyer;
  if (items.empty() || !database.Run("INSERT OR IGNORE INTO score VALUES(?, ?, 1)", buyer, cause)) return;
  std::string avatar = database.One("SELECT avatarId FROM player WHERE id = ?", buyer)["avatarId"].dump();
  for (const Player& mate : Members(team))
    if (!mate.computed && mate.id != buyer)
      Give(mate.id, {cause, 7, items, {{"sender", NameOf(buyer)}, {"avatar", avatar}, {"teamIcon", std::to_string(FindTeam(team).icon)}}});
  Notice(team, BOUGHT_TEAM_GIFT, buyer);
}
