// Teams: those of the neighbours, and those that players found.
#include <algorithm>

#include "HomeServer.h"

std::vector<HomeServer::Team> HomeServer::Teams() {
  std::vector<Team> teams;
  for (const json& each : Content("teams.json")) {
    Team team;
    team.id = "team-" + std::to_string(teams.size() + 1);
    team.name = each.value("name", ""), team.description = each.value("description", ""), team.mood = each.value("mood", "");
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
  size_t first = 0;
  for (size_t t = ready; t < teams.size(); t++, first += 19) {
    int64_t age = time - teams[t].created;
    for (size_t i = 0; i < 19; i++) {
      int64_t joins = i < 4 ? FIRST_JOINS[i] : int64_t(i - 3) * 86400;
      Player& player = *free[(first + i) % free.size()];
      if (age < joins || !player.team.empty()) continue;
      if (database.One("SELECT player FROM removed WHERE team = ? AND player = ?", teams[t].id, player.id).is_null()) player.team = teams[t].id;
    }
  }
}
