#include "Teams.h"

#include "World.h"
#include "framework/util/PlayerText.h"

namespace home {

// Seconds. If a player wants to found the same team again within this time, it is the same call once more, whose answer was lost.
static constexpr int64_t REPEAT = 60;

std::vector<Team> Teams::All() {
  std::vector<Team> teams;
  for (const json& each : world.content.Read("teams.json")) {
    Team team;
    team.name = each.value("name", "");
    team.id = each.value("id", "team-" + team.name);
    team.description = each.value("description", "");
    team.mood = each.value("mood", "");
    team.icon = each.value("icon", 0);
    team.type = each.value("type", 1);
    team.requiredLevel = each.value("requiredLevel", 0);
    team.requiredLeague = each.value("requiredLeague", 0);
    team.ready = each.value("members", 10);
    for (const auto& [key, text] : each.items()) {
      bool isLanguage = key.size() == 2 && key != "id";
      if (isLanguage) team.translated[key] = text;
    }
    team.created = world.born;
    teams.push_back(team);
  }
  for (const json& row : database.Rows("SELECT * FROM team ORDER BY created, id"))
    teams.push_back({.id = row["id"],
                     .name = row["name"],
                     .description = row["description"],
                     .mood = "merry",
                     .icon = row["icon"],
                     .type = row["type"],
                     .requiredLevel = row["requiredLevel"],
                     .requiredLeague = row["requiredLeague"],
                     .created = row["created"],
                     .founded = true});
  return teams;
}

Team Teams::Find(const std::string& id) {
  if (!id.empty())
    for (const Team& team : All())
      if (team.id == id) return team;
  return {};
}

std::string Teams::Of(const std::string& player) {
  json row = database.One("SELECT team FROM player WHERE id = ?", player);
  return row.is_null() ? "" : Find(row["team"]).id;  // a designer may have taken the team out of teams.json
}

// ---- Members

std::vector<Player> Teams::Members(const std::string& team) {
  std::vector<Player> members = world.players.Everybody(Now());
  std::erase_if(members, [&](const Player& each) { return each.team != team; });
  std::stable_sort(members.begin(), members.end(), [](const Player& a, const Player& b) { return a.joined < b.joined; });
  // Where no player is the head, the computed member who came first leads.
  bool hasHead = std::any_of(members.begin(), members.end(), [](const Player& each) { return each.leads; });
  auto first = std::find_if(members.begin(), members.end(), [](const Player& each) { return each.computed; });
  if (!hasHead && first != members.end()) first->leads = true;
  return members;
}

json Teams::TeamReply(const std::string& id) {
  Team team = Find(id);
  if (team.id.empty()) throw Refusal{Invalid, "no such team"};
  json rows = json::array();
  int help = 0, levels = 0;
  for (const Player& each : Members(id)) {
    rows.push_back({{"userid", each.id},
                    {"username", each.name},
                    {"role", each.leads ? Head : Member},
                    {"avatarId", each.avatar},
                    {"frameId", each.frame},
                    {"helpScore", each.help},
                    {"levelMax", each.level},
                    {"computed", each.computed}});
    help += each.help;
    levels += each.level;
    team.stars += each.stars;
  }
  return {{"teamid", team.id},
          {"name", team.name},
          {"type", team.type},
          {"icon", team.icon},
          {"description", team.description},
          {"translated", team.translated},
          {"memberCount", rows.size()},
          {"requiredLevel", team.requiredLevel},
          {"requiredLeague", team.requiredLeague},
          {"levelChest", team.Chest()},
          {"weeklyHelp", help},
          {"totalLevel", levels},
          {"members", rows}};
}

json Teams::MyTeamReply(const std::string& player) {
  static const std::pair<const char*, int64_t> LIMITS[] = {{"HelpWait", Chat::HELP_WAIT},
                                                           {"HelpMax", Chat::HELPERS},
                                                           {"PackWait", Chat::HELP_WAIT},
                                                           {"PackMax", Chat::PACK_HELPERS},
                                                           {"StopWait", Chat::STOP_WAIT}};
  json limits = json::array();
  for (auto [key, value] : LIMITS) limits.push_back({{"k", key}, {"v", std::to_string(value)}});
  // How often the player has ever helped: the game pays for each help, also where the answer was lost.
  limits.push_back({{"k", "Helps"}, {"v", database.One("SELECT helpScore FROM player WHERE id = ?", player)["helpScore"].dump()}});
  return {{"data", TeamReply(Of(player))}, {"info", {{"keyVals", limits}}}};
}

// A player whom a captain has removed hears of it here.
json Teams::GetMine(Call& call) {
  if (!Of(call.player).empty()) return MyTeamReply(call.player);
  json told = json::array();
  if (database.Has("SELECT player FROM expelled WHERE player = ?", call.player)) told.push_back({{"k", "Removed"}, {"v", "1"}});
  return {{"statusCode", Invalid}, {"message", "in no team"}, {"info", {{"keyVals", told}}}};
}
json Teams::GetTeam(Call& call) { return {{"data", TeamReply(call.Asked("teamid"))}}; }

// Either the teams that have a text in their names, or all that the player could enter now.
json Teams::FindTeams(Call& call) {
  bool byName = call.Asked("opt") == "0";
  std::string name = PlayerText::ToCompare(call.Asked("name"));
  json own = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  std::map<std::string, int> members, stars;  // by team
  for (const Player& each : world.players.Everybody(Now())) {
    members[each.team]++;
    stars[each.team] += each.stars;
  }

  std::vector<json> rows;
  for (Team& team : All()) {
    team.stars = stars[team.id];
    bool isCalledSo = !name.empty() && PlayerText::ToCompare(team.name).find(name) != name.npos;
    bool isGoodEnough = team.requiredLevel <= own["levelMax"] && team.requiredLeague <= own["league"];
    bool isOpen = team.type == Team::Public && members[team.id] < int(MOST_MEMBERS) && isGoodEnough;
    bool isSought = byName ? isCalledSo : isOpen;
    if (!isSought) continue;
    rows.push_back({{"teamid", team.id},
                    {"name", team.name},
                    {"type", team.type},
                    {"icon", team.icon},
                    {"memberCount", members[team.id]},
                    {"levelChest", team.Chest()},
                    {"requiredLevel", team.requiredLevel},
                    {"requiredLeague", team.requiredLeague}});
  }
  std::stable_sort(rows.begin(), rows.end(), [](const json& a, const json& b) {
    return a["memberCount"] != b["memberCount"] ? a["memberCount"] > b["memberCount"] : a["name"] < b["name"];
  });
  size_t first = std::min(rows.size(), size_t(call.AskedNumber("skip", 0, 10000)));
  size_t limit = byName ? 100 : size_t(call.AskedNumber("limit", 0, 100));
  size_t end = std::min(rows.size(), first + limit);
  return {{"data", json(std::vector<json>(rows.begin() + long(first), rows.begin() + long(end)))}};
}

// ---- Coming and going

void Teams::LeaveGone(Transaction& change, const std::string& player) {
  json row = database.One("SELECT team FROM player WHERE id = ? AND team <> ''", player);
  if (!row.is_null() && Find(row["team"]).id.empty()) world.chat.LeaveRoom(change, row["team"], player);
}

void Teams::Enter(Transaction& change, const std::string& player, const std::string& team, eRole role) {
  LeaveGone(change, player);
  // First of all, so that what the computed members have said stands above the news that the player has come.
  world.mates.Tend(change, team);
  world.teamEvents.OnEnter(change, player, team);
  change.Run("UPDATE player SET team = ?, role = ?, joined = ? WHERE id = ?", team, role, Now(), player);
  change.Run("DELETE FROM expelled WHERE player = ?", player);
  world.chat.Notice(change, team, JOINED, player);
  Settle(change);
}

void Teams::Leave(Transaction& change, const std::string& player) {
  std::string team = Of(player);
  if (team.empty()) return;
  world.teamEvents.OnLeave(change, {.id = player, .team = team});
  world.chat.Notice(change, team, LEFT, player);
  world.chat.LeaveRoom(change, team, player);
  change.Run("UPDATE player SET team = '', role = ? WHERE id = ?", Member, player);
  Settle(change);
  world.chat.CompleteRequests(change, team);
}

void Teams::ChooseHeads(Transaction& change) {
  std::string lastMonth = Players::Month(Now(), -1);
  // A head who has been away since before last month stops being the head, if a teammate was there last month. Without the
  // second rule, a clock that is ahead for an evening would take all teams away. And the teammate must have been in the team by
  // then: a newcomer takes the team from nobody who is away for a summer.
  change.Run(
      "UPDATE player SET role = ?1 WHERE role = ?2 AND NOT EXISTS "
      "(SELECT month FROM season WHERE season.player = player.id AND month >= ?3) AND EXISTS "
      "(SELECT month FROM season JOIN player AS mate ON mate.id = season.player WHERE mate.team = player.team AND month = ?3 "
      "AND strftime('%Y-%m', mate.joined, 'unixepoch') <= ?3)",
      Member, Head, lastMonth);
  // The head is who leads already; else a player who was in the team last month, and among them one who has played since; else
  // the one who came first.
  change.Run(
      "UPDATE player SET role = ?1 WHERE id IN (SELECT (SELECT id FROM player WHERE team = team.id ORDER BY role, "
      "strftime('%Y-%m', joined, 'unixepoch') > ?2, "
      "NOT EXISTS (SELECT month FROM season WHERE season.player = player.id AND month >= ?2), joined, rowid LIMIT 1) FROM team)",
      Head, lastMonth);
}

void Teams::Settle(Transaction& change) {
  ChooseHeads(change);
  change.Run("UPDATE team SET type = ? WHERE id NOT IN (SELECT team FROM player)", Team::Public);
  ClearEmpty(change);
  Invite(change);
}

void Teams::ClearEmpty(Transaction& change) {
  constexpr int MOST = 100;
  for (const json& row : database.Rows("SELECT id FROM team WHERE id NOT IN (SELECT team FROM player) "
                                       "ORDER BY created DESC, id LIMIT -1 OFFSET ?",
                                       MOST))
    Delete(change, row["id"]);
}

void Teams::Delete(Transaction& change, const std::string& team) {
  for (const char* sql :
       {"DELETE FROM message WHERE room = ?", "DELETE FROM lastid WHERE room = ?", "DELETE FROM talk WHERE room = ?",
        "DELETE FROM told WHERE room = ?", "DELETE FROM mate WHERE team = ?", "DELETE FROM removed WHERE team = ?",
        "DELETE FROM former WHERE team = ?", "DELETE FROM described WHERE team = ?", "DELETE FROM team WHERE id = ?"})
    change.Run(sql, team);
}

void Teams::Forget(Transaction& change, const std::string& player, const std::string& left) {
  for (const json& empty : database.Rows("SELECT id FROM team WHERE id NOT IN (SELECT team FROM player) AND "
                                         "(id = ? OR id IN (SELECT team FROM described WHERE player = ?))",
                                         left, player))
    Delete(change, empty["id"]);
  change.Run("UPDATE team SET description = '' WHERE id IN (SELECT team FROM described WHERE player = ?)", player);
  change.Run("DELETE FROM described WHERE player = ?", player);
  Settle(change);  // the computed mates of a team that is gone may come into another one
}

void Teams::TakeOver(Transaction& change, const std::string& from, const std::string& to) {
  change.Run("UPDATE described SET player = ? WHERE player = ?", to, from);
  if (!Of(to).empty() || Of(from).empty()) return;
  change.Run("UPDATE player SET (team, role, joined, helpScore, lastHelp, lastPack) = "
             "(SELECT team, role, joined, helpScore, lastHelp, lastPack FROM player WHERE id = ?) WHERE id = ?",
             from, to);
  // The last month that the first one has played counts for the other one, too. Otherwise a head would seem to have been away,
  // and lose the team.
  change.Run("INSERT OR IGNORE INTO season SELECT id, MAX(month), totalStar, levelMax FROM season JOIN player ON id = ?2 "
             "WHERE season.player = ?1 GROUP BY season.player",
             from, to);
  for (const char* sql :
       {"UPDATE OR REPLACE score SET player = ? WHERE player = ?", "UPDATE OR REPLACE entered SET player = ? WHERE player = ?",
        "UPDATE OR REPLACE helped SET player = ? WHERE player = ?", "UPDATE OR IGNORE former SET player = ? WHERE player = ?"})
    change.Run(sql, to, from);
  change.Run("DELETE FROM expelled WHERE player = ?", to);
  change.Run("UPDATE player SET team = '', role = ? WHERE id = ?", Member, from);
}

// What the head of a team decides. The constructor refuses the call if anything isn't allowed.
struct Wishes {
  Wishes(const Words& words, const Call& call)
      : type(call.Number("type", Team::Public, Team::Private)),
        level(call.Number("requiredLevel", 0, 9999)),
        league(call.Number("requiredLeague", 0, 4)),
        description(words.Readable(call.Text("description", 400), &PlayerText::IsForNames)) {}
  int64_t type, level, league;
  std::string description;
};

void Teams::CheckDay(Transaction& change, const Call& call) {
  if (!world.limits.Count(change, call.Person(), "team")) throw Refusal{TooEarly, "too many teams for a day"};
}

json Teams::Create(Transaction& change, Call& call) {
  std::string name = Words::Trimmed(call.Text("name")), own = Of(call.player);
  if (!own.empty()) {
    Team team = Find(own);
    bool isRepeated = team.founded && team.name == name && Now() - team.created < REPEAT;
    if (isRepeated) return MyTeamReply(call.player);
    throw Refusal{Exists, "in a team already"};
  }
  if (!world.words.IsGoodName(name)) throw Refusal{Invalid, "name"};
  CheckDay(change, call);
  std::string id = "team-" + world.NewId();
  Wishes wishes(world.words, call);
  change.Run("INSERT INTO team VALUES(?, ?, ?, ?, ?, ?, ?, ?)", id, name, call.Number("icon", 0, 27), wishes.type,
             wishes.description, wishes.level, wishes.league, Now());
  change.Run("INSERT INTO described VALUES(?, ?)", id, call.player);
  Enter(change, call.player, id, Head);
  return MyTeamReply(call.player);
}

json Teams::Join(Transaction& change, Call& call) {
  std::string id = call.Text("teamid"), own = Of(call.player);
  bool isRepeated = own == id && !id.empty();
  if (isRepeated) return MyTeamReply(call.player);
  if (!own.empty()) throw Refusal{Exists, "in a team already"};
  Team team = Find(id);
  json player = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  if (team.id.empty()) throw Refusal{Invalid, "no such team"};
  if (team.type != Team::Public) throw Refusal{NotApproved, "a private team"};
  if (Members(id).size() >= MOST_MEMBERS) throw Refusal{Full, "the team is full"};
  bool isGoodEnough = player["levelMax"] >= team.requiredLevel && player["league"] >= team.requiredLeague;
  if (!isGoodEnough) throw Refusal{NotEnough, "level or league"};
  CheckDay(change, call);
  Enter(change, call.player, id, Member);
  return MyTeamReply(call.player);
}

json Teams::LeaveTeam(Transaction& change, Call& call) {
  Leave(change, call.player);
  return json::object();
}

std::string Teams::LedTeam(const std::string& player) {
  json row = database.One("SELECT team FROM player WHERE id = ? AND team <> '' AND role = ?", player, Head);
  if (row.is_null()) throw Refusal{NotApproved, "only for the team's head"};
  return row["team"];
}

json Teams::Kick(Transaction& change, Call& call) {
  std::string team = LedTeam(call.player), who = call.Text("userid");
  if (who == call.player) throw Refusal{Invalid, "not yourself"};
  for (const Player& each : Members(team)) {
    if (each.id != who) continue;
    if (each.computed) {
      LetGo(change, each);
      change.Run("INSERT OR IGNORE INTO removed VALUES(?, ?)", team, who);
      world.chat.CompleteRequests(change, team);
    } else {
      Leave(change, who);
      change.Run("INSERT OR IGNORE INTO expelled VALUES(?)", who);
    }
  }
  return {{"data", TeamReply(team)}};
}

json Teams::Edit(Transaction& change, Call& call) {
  std::string team = LedTeam(call.player);
  Wishes wishes(world.words, call);
  change.Run("UPDATE team SET type = ?, requiredLevel = ?, requiredLeague = ? WHERE id = ?", wishes.type, wishes.level,
             wishes.league, team);
  int changed = change.Run("UPDATE team SET description = ?1 WHERE id = ?2 AND description <> ?1", wishes.description, team);
  if (changed) change.Run("INSERT OR REPLACE INTO described VALUES(?, ?)", team, call.player);
  Invite(change);
  return {{"data", {{"teamid", team}}}};
}

}  // namespace home
