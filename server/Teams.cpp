// Teams: those of the neighbours, and those that players found.
#include <algorithm>

#include "HomeServer.h"

static constexpr size_t MOST_MEMBERS = 50;
static constexpr int64_t REPEAT = 60;  // the same wish again within this time is the same call

std::vector<HomeServer::Team> HomeServer::Teams() {
  std::vector<Team> teams;
  for (const json& each : Content("teams.json")) {
    Team team;
    team.name = each.value("name", ""), team.id = each.value("id", "team-" + team.name);
    team.description = each.value("description", ""), team.mood = each.value("mood", "");
    team.icon = each.value("icon", 0), team.type = each.value("type", 1);
    team.requiredLevel = each.value("requiredLevel", 0), team.requiredLeague = each.value("requiredLeague", 0);
    team.created = born;
    teams.push_back(team);
  }
  for (const json& row : database.Rows("SELECT * FROM team ORDER BY created, id"))
    teams.push_back({row["id"], row["name"], row["description"], "merry", row["icon"], row["type"], row["requiredLevel"], row["requiredLeague"], row["created"], true});
  return teams;
}

HomeServer::Team HomeServer::FindTeam(const std::string& id) {
  if (!id.empty())
    for (const Team& team : Teams())
      if (team.id == id) return team;
  return {};
}

std::string HomeServer::TeamOf(const std::string& player) {
  json row = database.One("SELECT team FROM player WHERE id = ?", player);
  return row.is_null() ? "" : row["team"];
}

// Four of five neighbours have a team from the start. The others come into teams that players found: the first ones soon,
// then one a day.
void HomeServer::PutIntoTeams(std::vector<Player>& computed, int64_t time) {
  static const int64_t FIRST_JOINS[] = {120, 300, 900, 3600};
  std::vector<Team> teams = Teams();
  size_t ready = size_t(std::count_if(teams.begin(), teams.end(), [](const Team& team) { return !team.founded; }));
  std::vector<Player*> free;
  for (size_t i = 0; i < computed.size(); i++) {
    if (i % 5 == 4 || !ready) free.push_back(&computed[i]);
    else computed[i].team = teams[(i - i / 5) % ready].id;
  }
  std::set<std::pair<std::string, std::string>> removed;
  for (const json& row : database.Rows("SELECT * FROM removed")) removed.emplace(row["team"], row["player"]);
  std::set<std::string> played;
  for (const json& row : database.Rows("SELECT DISTINCT team FROM player")) played.insert(row["team"]);
  auto fill = [&](const Team& team, size_t first) {
    for (size_t i = 0; i < 19; i++) {
      int64_t joins = i < 4 ? FIRST_JOINS[i] : int64_t(i - 3) * 86400;
      Player& player = *free[(first + i) % free.size()];
      if (time - team.created < joins || !player.team.empty() || removed.contains({team.id, player.id})) continue;
      player.team = team.id;
      player.joined = team.created + joins;
    }
  };
  // There are not enough for all: teams that no player is in any more get those who are left.
  for (bool isPlayed : {true, false})
    for (size_t t = ready; t < teams.size(); t++)
      if (played.contains(teams[t].id) == isPlayed) fill(teams[t], (t - ready) * 19);
}

// ---- Members

// The longest one first.
std::vector<HomeServer::Player> HomeServer::Members(const std::string& team) {
  std::vector<Player> members = Everybody(Now());
  std::erase_if(members, [&](const Player& each) { return each.team != team; });
  std::stable_sort(members.begin(), members.end(), [](const Player& a, const Player& b) { return a.joined < b.joined; });
  // Without a player as its head, the longest neighbour leads.
  bool led = std::any_of(members.begin(), members.end(), [](const Player& each) { return each.leads; });
  for (Player& each : members)
    if (!led && each.computed) led = each.leads = true;
  return members;
}

json HomeServer::TeamReply(const std::string& id) {
  Team team = FindTeam(id);
  if (team.id.empty()) throw Refusal{Invalid, "no such team"};
  json rows = json::array();
  int help = 0, levels = 0;
  for (const Player& each : Members(id)) {
    rows.push_back({{"userid", each.id}, {"username", each.name}, {"role", each.leads ? 1 : 2}, {"avatarId", each.avatar}, {"frameId", each.frame},
                    {"helpScore", each.help}, {"levelMax", each.level}});
    help += each.help, levels += each.level, team.stars += each.stars;
  }
  return {{"teamid", team.id}, {"name", team.name}, {"type", team.type}, {"icon", team.icon}, {"description", team.description},
          {"memberCount", rows.size()}, {"requiredLevel", team.requiredLevel}, {"requiredLeague", team.requiredLeague},
          {"levelChest", team.Chest()}, {"weeklyHelp", help}, {"totalLevel", levels}, {"members", rows}};
}

json HomeServer::MyTeamReply(const std::string& player) {
  json limits = json::array();
  for (auto [key, value] : {std::pair{"HelpWait", HELP_WAIT}, {"HelpMax", HELPERS}, {"PackWait", HELP_WAIT}, {"PackMax", PACK_HELPERS}, {"StopWait", STOP_WAIT}})
    limits.push_back({{"k", key}, {"v", std::to_string(value)}});
  return {{"data", TeamReply(TeamOf(player))}, {"info", {{"keyVals", limits}}}};
}

json HomeServer::GetMyTeam(Call& call) { return MyTeamReply(call.player); }
json HomeServer::GetTeam(Call& call) { return {{"data", TeamReply(call.Asked("teamid"))}}; }

json HomeServer::FindTeams(Call& call) {
  auto lower = [](std::string text) {
    for (char& letter : text) letter = char(::tolower(uint8_t(letter)));
    return text;
  };
  bool byName = call.Asked("opt") == "0";
  std::string name = lower(call.Asked("name"));
  json own = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  std::map<std::string, std::pair<int, int>> counts;  // members and stars
  for (const Player& each : Everybody(Now())) counts[each.team].first++, counts[each.team].second += each.stars;

  std::vector<json> rows;
  for (Team& team : Teams()) {
    auto [members, stars] = counts[team.id];
    team.stars = stars;
    bool open = team.type == 1 && members < int(MOST_MEMBERS) && team.requiredLevel <= own["levelMax"] && team.requiredLeague <= own["league"];
    if (byName ? name.empty() || lower(team.name).find(name) == std::string::npos : !open) continue;
    rows.push_back({{"teamid", team.id}, {"name", team.name}, {"type", team.type}, {"icon", team.icon}, {"memberCount", members},
                    {"levelChest", team.Chest()}, {"requiredLevel", team.requiredLevel}, {"requiredLeague", team.requiredLeague}});
  }
  std::stable_sort(rows.begin(), rows.end(), [](const json& a, const json& b) {
    return a["memberCount"] != b["memberCount"] ? a["memberCount"] > b["memberCount"] : a["name"] < b["name"];
  });
  size_t skip = std::min(rows.size(), size_t(call.AskedNumber("skip", 0, 10000)));
  size_t limit = byName ? 100 : size_t(call.AskedNumber("limit", 0, 100));
  return {{"data", json(std::vector<json>(rows.begin() + long(skip), rows.begin() + long(std::min(rows.size(), skip + limit))))}};
}

// ---- Coming and going

void HomeServer::Enter(const std::string& player, const std::string& team, int role) {
  database.Run("UPDATE player SET team = ?, role = ?, joined = ? WHERE id = ?", team, role, Now(), player);
  Notice(team, JOINED, player);
}

void HomeServer::Leave(const std::string& player) {
  std::string team = TeamOf(player);
  if (team.empty()) return;
  bool hasLed = database.One("SELECT role FROM player WHERE id = ?", player)["role"] == 1;
  Notice(team, LEFT, player);
  LeaveRoom(team, player);
  database.Run("UPDATE player SET team = '', role = 2 WHERE id = ?", player);
  if (!hasLed) return;
  // Who has been there longest leads from now on; a neighbour only when nobody else is left.
  std::vector<Player> left = Members(team);
  std::erase_if(left, [](const Player& each) { return each.computed; });
  if (!left.empty()) database.Run("UPDATE player SET role = 1 WHERE id = ?", left[0].id);
}

void HomeServer::SetOpen(const std::string& team, bool isOpen) {
  if (isOpen) database.Run("DELETE FROM removed WHERE team = ?", team);
  else
    for (const Player& each : Everybody(Now()))
      if (each.computed && each.team != team) database.Run("INSERT OR IGNORE INTO removed VALUES(?, ?)", team, each.id);
}

json HomeServer::CreateTeam(Call& call) {
  std::string name = call.Text("name"), own = TeamOf(call.player);
  if (!own.empty()) {
    Team team = FindTeam(own);
    if (team.founded && team.name == name && Now() - team.created < REPEAT) return MyTeamReply(call.player);
    throw Refusal{Exists, "in a team already"};
  }
  if (!IsGoodName(name)) throw Refusal{Invalid, "name"};
  std::string id = "team-" + NewId();
  database.Run("INSERT INTO team VALUES(?, ?, ?, ?, ?, ?, ?, ?)", id, name, call.Number("icon", 0, 27), call.Number("type", 1, 2), call.Text("description", 400),
               call.Number("requiredLevel", 0, 9999), call.Number("requiredLeague", 0, 4), Now());
  if (call.Number("type", 1, 2) == 2) SetOpen(id, false);
  Enter(call.player, id, 1);
  return MyTeamReply(call.player);
}

json HomeServer::JoinTeam(Call& call) {
  std::string id = call.Text("teamid"), own = TeamOf(call.player);
  if (own == id && !id.empty()) return MyTeamReply(call.player);
  if (!own.empty()) throw Refusal{Exists, "in a team already"};
  Team team = FindTeam(id);
  json player = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  if (team.id.empty()) throw Refusal{Invalid, "no such team"};
  if (team.type != 1) throw Refusal{NotApproved, "a private team"};
  if (Members(id).size() >= MOST_MEMBERS) throw Refusal{Full, "the team is full"};
  if (player["levelMax"] < team.requiredLevel || player["league"] < team.requiredLeague) throw Refusal{NotEnough, "level or league"};
  Enter(call.player, id, 2);
  return MyTeamReply(call.player);
}

json HomeServer::LeaveTeam(Call& call) {
  Leave(call.player);
  return json::object();
}

std::string HomeServer::LedTeam(const std::string& player) {
  json row = database.One("SELECT team FROM player WHERE id = ? AND team <> '' AND role = 1", player);
  if (row.is_null()) throw Refusal{NotApproved, "only for the team's head"};
  return row["team"];
}

json HomeServer::KickMember(Call& call) {
  std::string team = LedTeam(call.player), who = call.Text("userid");
  if (who == call.player) throw Refusal{Invalid, "not yourself"};
  for (const Player& each : Members(team)) {
    if (each.id != who) continue;
    if (each.computed) {
      Notice(team, LEFT, who);
      LeaveRoom(team, who);
      database.Run("INSERT OR IGNORE INTO removed VALUES(?, ?)", team, who);
    } else {
      Leave(who);
    }
  }
  return {{"data", TeamReply(team)}};
}

json HomeServer::EditTeam(Call& call) {
  std::string team = LedTeam(call.player);
  if (int type = int(call.Number("type", 1, 2)); type != FindTeam(team).type) SetOpen(team, type == 1);
  database.Run("UPDATE team SET type = ?, description = ?, requiredLevel = ?, requiredLeague = ? WHERE id = ?", call.Number("type", 1, 2),
               call.Text("description", 400), call.Number("requiredLevel", 0, 9999), call.Number("requiredLeague", 0, 4), team);
  return {{"data", {{"teamid", team}}}};
}
