#include "teams/Teams.h"

#include <algorithm>

#include "World.h"
#include "teams/TeamHeads.h"
#include "teams/TeamRules.h"

namespace home {

static constexpr const char* FILE_NAME = "teams.json";

Teams::Teams(World& world) : Part(world) { world.content.Watch(FILE_NAME, &CheckTeams); }

// ---- Who is where

static Team ReadyTeam(const json& line, int64_t created) {
  Team team;
  team.name = line.value("name", "");
  team.id = line.value("id", "team-" + team.name);
  team.description = line.value("description", "");
  team.mood = line.value("mood", "");
  team.icon = line.value("icon", 0);
  team.type = line.value("type", 1);
  team.requiredLevel = line.value("requiredLevel", 0);
  team.requiredLeague = line.value("requiredLeague", 0);
  team.ready = line.value("members", 10);
  team.created = created;
  for (const auto& [key, text] : line.items()) {
    const bool isLanguage = key.size() == 2 && key != "id";
    if (isLanguage) team.translated[key] = text;
  }
  return team;
}

static Team FoundedTeam(const json& row) {
  return {.id = row["id"],
          .name = row["name"],
          .description = row["description"],
          .mood = "merry",
          .icon = row["icon"],
          .type = row["type"],
          .requiredLevel = row["requiredLevel"],
          .requiredLeague = row["requiredLeague"],
          .created = row["created"],
          .founded = true};
}

std::vector<Team> Teams::All() {
  std::vector<Team> teams;
  for (const json& line : world.content.Read(FILE_NAME)) teams.push_back(ReadyTeam(line, world.born));
  for (const json& row : database.Rows("SELECT * FROM team ORDER BY created, id")) teams.push_back(FoundedTeam(row));
  return teams;
}

Team Teams::Find(const std::string& id) {
  if (id.empty()) return {};
  const std::vector<Team> teams = All();
  auto found = std::ranges::find(teams, id, &Team::id);
  return found == teams.end() ? Team() : *found;
}

std::string Teams::Of(const std::string& player) {
  const json row = database.One("SELECT team FROM player WHERE id = ?", player);
  return row.is_null() ? "" : Find(row["team"]).id;  // a designer may have taken the team out of teams.json
}

std::vector<Player> Teams::Members(const std::string& team) {
  std::vector<Player> members = world.players.Everybody(Now());
  std::erase_if(members, [&](const Player& each) { return each.team != team; });
  std::ranges::stable_sort(members, {}, &Player::joined);
  // Where no player is the head, the computed member who came first leads.
  const bool hasHead = std::ranges::any_of(members, &Player::leads);
  auto first = std::ranges::find_if(members, &Player::computed);
  if (!hasHead && first != members.end()) first->leads = true;
  return members;
}

// ---- Coming and going

void Teams::Enter(Transaction& change, const std::string& player, const std::string& team, Team::eRole role) {
  const std::string former = database.One("SELECT team FROM player WHERE id = ?", player)["team"];
  if (!former.empty()) GiveUpPlace(change, player, former);
  // The computed members first say what is due, so that it stands above the news that the player has come.
  world.mates.LetCatchUp(change, team);
  world.teamEvents.OnEnter(change, player, team);
  change.Run("UPDATE player SET team = ?, role = ?, joined = ? WHERE id = ?", team, role, Now(), player);
  change.Run("DELETE FROM expelled WHERE player = ?", player);
  world.chat.Notice(change, team, JOINED, player);
  change.Then([this, team, player] { world.mateAnswers.Welcome(team, player); });
  Settle(change);
  if (!former.empty()) world.helpRequests.EndComplete(change, former);  // the player's help may no longer be needed
}

// What a player who leaves a team gets there, and leaves behind. The player's own row changes after that.
void Teams::GiveUpPlace(Transaction& change, const std::string& player, const std::string& team) {
  const Player member{.id = player, .team = team};
  const bool isGone = Find(team).id.empty();
  if (isGone) {  // a designer has taken it out, so there is nobody to tell. If it comes back, so may the player
    world.teamEvents.LeavePoints(change, member);
  } else {
    world.teamEvents.OnLeave(change, member);
    world.chat.Notice(change, team, LEFT, player);
  }
  world.chat.LeaveRoom(change, team, player);
}

void Teams::Leave(Transaction& change, const std::string& player) {
  const std::string team = Of(player);
  if (team.empty()) return;
  GiveUpPlace(change, player, team);
  change.Run("UPDATE player SET team = '', role = ? WHERE id = ?", Team::Member, player);
  Settle(change);
  world.helpRequests.EndComplete(change, team);
}

void Teams::LeaveGone(Transaction& change, const std::string& player) {
  const json row = database.One("SELECT team FROM player WHERE id = ? AND team <> ''", player);
  const bool isGone = !row.is_null() && Find(row["team"]).id.empty();
  if (isGone) world.chat.LeaveRoom(change, row["team"], player);
}

void Teams::Settle(Transaction& change) {
  ChooseHeads(world, change);
  // Teams that nobody is in stay open, so that their players can come back.
  change.Run("UPDATE team SET type = ? WHERE id NOT IN (SELECT team FROM player)", Team::Public);
  ClearEmpty(change);
  world.teamMates.Invite(change);
}

// Only the newest hundred of the teams that nobody is in stay, since each call looks through all teams.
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
  Settle(change);  // the computed members of a team that is gone may come into another one
}

void Teams::TakeOver(Transaction& change, const std::string& from, const std::string& to) {
  change.Run("UPDATE described SET player = ? WHERE player = ?", to, from);
  if (!Of(to).empty() || Of(from).empty()) return;
  change.Run("UPDATE player SET (team, role, joined, helpScore, lastHelp, lastPack) = "
             "(SELECT team, role, joined, helpScore, lastHelp, lastPack FROM player WHERE id = ?) WHERE id = ?",
             from, to);
  // The last month that the first one has played counts for the other one, too. Otherwise a head would seem to have been
  // away, and lose the team.
  change.Run("INSERT OR IGNORE INTO season SELECT id, MAX(month), totalStar, levelMax FROM season JOIN player ON id = ?2 "
             "WHERE season.player = ?1 GROUP BY season.player",
             from, to);
  for (const char* sql :
       {"UPDATE OR REPLACE score SET player = ? WHERE player = ?", "UPDATE OR REPLACE arrival SET player = ? WHERE player = ?",
        "UPDATE OR REPLACE helped SET player = ? WHERE player = ?", "UPDATE OR IGNORE former SET player = ? WHERE player = ?"})
    change.Run(sql, to, from);
  change.Run("DELETE FROM expelled WHERE player = ?", to);
  change.Run("UPDATE player SET team = '', role = ? WHERE id = ?", Team::Member, from);
}

}  // namespace home
