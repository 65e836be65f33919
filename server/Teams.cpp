/*
 * Answers the games' calls about teams: the constructor ties each path to a method, and these
 * methods read or change rows of players and teams. Ready teams from the content file and founded
 * ones from the database come together in All, on which Find, Of and the replies rest. A team's id
 * in a player's row says where the player is, and an empty one means nowhere. Create and Join
 * bring a player in through Enter; LeaveTeam, and Kick for real players, take one out through
 * Leave. Both end in Settle, which puts all teams in order after a change of members.
 */
#include "Teams.h"

#include <algorithm>
#include <map>
#include <set>

#include "TeamRules.h"
#include "World.h"
#include "framework/util/PlayerText.h"

namespace home {

static constexpr const char* FILE_NAME = "teams.json";

Teams::Teams(World& world) : Part(world) {
  world.content.Watch(FILE_NAME, &CheckTeams);
  // GET and PUT share this path: the first reads the player's own team, the second edits it, so
  // each needs an entry of its own.
  world.calls.Add("GET", "/api/team/myTeam", this, &Teams::GetMine);
  world.calls.Add("PUT", "/api/team/myTeam", this, &Teams::Edit);
  world.calls.Add("GET", "/api/team/info", this, &Teams::GetTeam);
  world.calls.Add("GET", "/api/team/find", this, &Teams::FindTeams);
  world.calls.Add("POST", "/api/team/create", this, &Teams::Create);
  world.calls.Add("POST", "/api/team/join", this, &Teams::Join);
  world.calls.Add("POST", "/api/team/leave", this, &Teams::LeaveTeam);
  world.calls.Add("POST", "/api/team/kick", this, &Teams::Kick);
}

// ---- Who is where

static Team ReadyTeam(const json& line, int64_t created) {
  Team team;
  team.name = line.value("name", "");
  // The name is read first because the id falls back on it: a line named "Foxes" without an id
  // becomes "team-Foxes". Renaming such a team changes its id, and the players whose rows hold the
  // old one then count as being in no team.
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
    // A key of two letters other than "id" is taken for a language, so "de" holds the German
    // description. A new setting in teams.json therefore needs a longer name, or it would land
    // among the translations.
    const bool isLanguage = key.size() == 2 && key != "id";
    if (isLanguage) team.translated[key] = text;
  }
  return team;
}

// Founded teams have no column for the mood, so all get the same one. Translations and the number
// of ready computed players keep their defaults, as only ready teams have them.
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

// Ready teams come first in the order of the file, then founded ones by age, with the id deciding
// between equal times. Find takes the first match, so a ready team would win over a founded one
// with the same id.
std::vector<Team> Teams::All() {
  std::vector<Team> teams;
  for (const json& line : world.content.Read(FILE_NAME)) teams.push_back(ReadyTeam(line, world.born));
  for (const json& row : database.Rows("SELECT * FROM team ORDER BY created, id")) teams.push_back(FoundedTeam(row));
  return teams;
}

Team Teams::Find(const std::string& id) {
  // Players without a team have an empty id in their rows, so this is a common case and needs no
  // look through all teams.
  if (id.empty()) return {};
  const std::vector<Team> teams = All();
  auto found = std::ranges::find(teams, id, &Team::id);
  return found == teams.end() ? Team() : *found;
}

// Gives an empty id in three cases: the player is unknown, is in no team, or is in one that Find
// no longer knows. LeaveGone tells the last case from the others.
std::string Teams::Of(const std::string& player) {
  const json row = database.One("SELECT team FROM player WHERE id = ?", player);
  return row.is_null() ? "" : Find(row["team"]).id;  // a designer may have taken the team out of teams.json
}

std::vector<Player> Teams::Members(const std::string& team) {
  std::vector<Player> members = world.players.Everybody(Now());
  std::erase_if(members, [&](const Player& each) { return each.team != team; });
  // The sort is stable, so members who joined in the same second keep the order in which Everybody
  // gave them.
  std::ranges::stable_sort(members, {}, &Player::joined);
  // Where no player is the head, the computed member who came first leads.
  const bool hasHead = std::ranges::any_of(members, &Player::leads);
  // This mark stands only in the returned list and isn't written to the database. LedTeam reads
  // the role from the player's row and so doesn't see it.
  auto first = std::ranges::find_if(members, &Player::computed);
  if (!hasHead && first != members.end()) first->leads = true;
  return members;
}

// ---- Coming and going

void Teams::Enter(Transaction& change, const std::string& player, const std::string& team, eRole role) {
  // This has to run while the player's row still names the old team, since the update below
  // overwrites it.
  LeaveGone(change, player);
  // The computed members first say what is due, so that it stands above the news that the player has come.
  world.mates.Tend(change, team);
  world.teamEvents.OnEnter(change, player, team);
  // The new time of joining puts the player behind the earlier members in the order of Members.
  change.Run("UPDATE player SET team = ?, role = ?, joined = ? WHERE id = ?", team, role, Now(), player);
  // Once in a team again, the player needs no more news of having been removed from an earlier
  // one, which GetMine would otherwise repeat.
  change.Run("DELETE FROM expelled WHERE player = ?", player);
  world.chat.Notice(change, team, JOINED, player);
  Settle(change);
}

void Teams::Leave(Transaction& change, const std::string& player) {
  // The id is kept here because the update below empties it in the player's row, while the steps
  // after it still need to know which team was left.
  const std::string team = Of(player);
  if (team.empty()) return;
  world.teamEvents.OnLeave(change, {.id = player, .team = team});
  world.chat.Notice(change, team, LEFT, player);
  world.chat.LeaveRoom(change, team, player);
  change.Run("UPDATE player SET team = '', role = ? WHERE id = ?", Member, player);
  Settle(change);
  world.helpRequests.EndComplete(change, team);  // the player's help may no longer be needed
}

// Asks for the row itself, since Of gives the same empty answer for a player without a team and
// for one whose team is gone. The row stays as it is: Enter overwrites it afterwards.
void Teams::LeaveGone(Transaction& change, const std::string& player) {
  const json row = database.One("SELECT team FROM player WHERE id = ? AND team <> ''", player);
  const bool isGone = !row.is_null() && Find(row["team"]).id.empty();
  if (isGone) world.chat.LeaveRoom(change, row["team"], player);
}

// The steps build on each other: empty teams are cleared before computed players are invited, so
// that Invite works on the teams that stay. The queries for empty teams rely on '' for players
// without a team: a single NULL in that column would make NOT IN true for no team at all.
void Teams::Settle(Transaction& change) {
  world.teamHeads.Choose(change);
  // Teams that nobody is in stay open, so that their players can come back.
  change.Run("UPDATE team SET type = ? WHERE id NOT IN (SELECT team FROM player)", Team::Public);
  ClearEmpty(change);
  world.teamMates.Invite(change);
}

// Only the newest hundred of the teams that nobody is in stay, since each call looks through all teams.
void Teams::ClearEmpty(Transaction& change) {
  constexpr int MOST = 100;
  // SQLite takes an OFFSET only after a LIMIT, and -1 stands for no limit. With 103 empty teams,
  // the newest 100 are skipped and the three oldest are deleted.
  for (const json& row : database.Rows("SELECT id FROM team WHERE id NOT IN (SELECT team FROM player) "
                                       "ORDER BY created DESC, id LIMIT -1 OFFSET ?",
                                       MOST))
    Delete(change, row["id"]);
}

// Rows of players aren't touched, so call this only for a team that nobody is in, as both callers
// make sure by their queries. A team's chat room has the same id as the team, so one value fits
// all statements. A new table with rows for teams or rooms needs its own statement here.
void Teams::Delete(Transaction& change, const std::string& team) {
  for (const char* sql :
       {"DELETE FROM message WHERE room = ?", "DELETE FROM lastid WHERE room = ?", "DELETE FROM talk WHERE room = ?",
        "DELETE FROM told WHERE room = ?", "DELETE FROM mate WHERE team = ?", "DELETE FROM removed WHERE team = ?",
        "DELETE FROM former WHERE team = ?", "DELETE FROM described WHERE team = ?", "DELETE FROM team WHERE id = ?"})
    change.Run(sql, team);
}

// The team just left comes as an argument because the player's row no longer names it. Besides
// that one, empty teams whose description the player wrote are deleted as well. Ready teams have
// no row in this table and so are never found here.
void Teams::Forget(Transaction& change, const std::string& player, const std::string& left) {
  for (const json& empty : database.Rows("SELECT id FROM team WHERE id NOT IN (SELECT team FROM player) AND "
                                         "(id = ? OR id IN (SELECT team FROM described WHERE player = ?))",
                                         left, player))
    Delete(change, empty["id"]);
  // Teams that still have players only lose the text. This must come before the next statement,
  // which deletes the very rows that say whose text it is.
  change.Run("UPDATE team SET description = '' WHERE id IN (SELECT team FROM described WHERE player = ?)", player);
  change.Run("DELETE FROM described WHERE player = ?", player);
  Settle(change);  // the computed members of a team that is gone may come into another one
}

void Teams::TakeOver(Transaction& change, const std::string& from, const std::string& to) {
  change.Run("UPDATE described SET player = ? WHERE player = ?", to, from);
  // The descriptions have changed hands above in any case, but the place in the team moves only if
  // the new player has none and the old one has one that still exists.
  if (!Of(to).empty() || Of(from).empty()) return;
  // The first value is the player to copy from and the second the one to write to. As the role and
  // the time of joining come along, a head stays head and the order of members stays the same.
  change.Run("UPDATE player SET (team, role, joined, helpScore, lastHelp, lastPack) = "
             "(SELECT team, role, joined, helpScore, lastHelp, lastPack FROM player WHERE id = ?) WHERE id = ?",
             from, to);
  // The last month that the first one has played counts for the other one, too. Otherwise a head would seem to have been
  // away, and lose the team.
  change.Run("INSERT OR IGNORE INTO season SELECT id, MAX(month), totalStar, levelMax FROM season JOIN player ON id = ?2 "
             "WHERE season.player = ?1 GROUP BY season.player",
             from, to);
  // Where both players have a row for the same thing, REPLACE lets the old player's row win, while
  // IGNORE keeps the one that the new player already has. The values go in as new player, then
  // old, the other way round than above.
  for (const char* sql :
       {"UPDATE OR REPLACE score SET player = ? WHERE player = ?", "UPDATE OR REPLACE entered SET player = ? WHERE player = ?",
        "UPDATE OR REPLACE helped SET player = ? WHERE player = ?", "UPDATE OR IGNORE former SET player = ? WHERE player = ?"})
    change.Run(sql, to, from);
  change.Run("DELETE FROM expelled WHERE player = ?", to);
  // This comes last, since the copy above reads the old player's row. The team has as many players
  // as before, so Settle isn't needed here.
  change.Run("UPDATE player SET team = '', role = ? WHERE id = ?", Member, from);
}

// ---- What games show

json Teams::TeamReply(const std::string& id) {
  Team team = Find(id);
  // MyTeamReply ends here, too, for a player without a team, because Of then gives an empty id.
  // Its callers therefore make sure first that the player is in one.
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
    // Stars are summed into the local copy of the team, and Chest may be asked only after the
    // loop. With 6000 stars it gives 1 + 6000 / 2500 = 3, and from 10000 on it stays at 5.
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
  static const std::pair<const char*, int64_t> LIMITS[] = {{"HelpWait", HelpRequests::WAIT},
                                                           {"HelpMax", HelpRequests::HELPERS},
                                                           {"PackWait", HelpRequests::WAIT},
                                                           {"PackMax", HelpRequests::PACK_HELPERS},
                                                           {"StopWait", HelpRequests::CANCEL_WAIT}};
  json info = json::array();
  // Values go out as text, so a limit of 5 is sent as "5". The count of helps below is turned into
  // text by dump for the same reason.
  for (auto [key, value] : LIMITS) info.push_back({{"k", key}, {"v", std::to_string(value)}});
  // How often the player has ever helped: the game pays for each help, also where the answer was lost.
  info.push_back({{"k", "Helps"}, {"v", database.One("SELECT helpScore FROM player WHERE id = ?", player)["helpScore"].dump()}});
  return {{"data", TeamReply(Of(player))}, {"info", {{"keyVals", info}}}};
}

// Being in no team is answered with a status rather than thrown as a refusal, so that the answer
// can also carry the info about a removal. Asking doesn't delete that note, so the game gets it
// again until the player enters a team.
json Teams::GetMine(Transaction&, Call& call) {
  if (!Of(call.player).empty()) return MyTeamReply(call.player);
  json info = json::array();
  const bool isRemoved = database.Has("SELECT player FROM expelled WHERE player = ?", call.player);  // by a captain
  if (isRemoved) info.push_back({{"k", "Removed"}, {"v", "1"}});
  return {{"statusCode", Invalid}, {"message", "in no team"}, {"info", {{"keyVals", info}}}};
}

json Teams::GetTeam(Transaction&, Call& call) { return {{"data", TeamReply(call.Asked("teamid"))}}; }

// Either the teams that have a text in their names, or all that the player could enter now.
json Teams::FindTeams(Transaction&, Call& call) {
  const bool byName = call.Asked("opt") == "0";
  const std::string name = PlayerText::ToCompare(call.Asked("name"));
  const json own = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  // One pass over all players counts for all teams at once, where calling Members for each team
  // would go through everybody again and again. Players without a team are counted under the empty
  // id, which no team asks for.
  std::map<std::string, int> members, stars;  // by team
  for (const Player& each : world.players.Everybody(Now())) {
    members[each.team]++;
    stars[each.team] += each.stars;
  }

  std::vector<json> rows;
  for (Team& team : All()) {
    team.stars = stars[team.id];
    // Both names go through ToCompare, so they are compared in the same form. An empty search
    // finds nothing, although an empty text would be found in each name.
    const bool isCalledSo = !name.empty() && PlayerText::ToCompare(team.name).find(name) != name.npos;
    const bool isGoodEnough = team.requiredLevel <= own["levelMax"] && team.requiredLeague <= own["league"];
    // Applies only to the list of teams to enter: a search by name also shows private and full
    // teams, and those that ask for a higher level.
    const bool isOpen = team.type == Team::Public && members[team.id] < int(Team::MOST_MEMBERS) && isGoodEnough;
    const bool isSought = byName ? isCalledSo : isOpen;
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
  // The fullest teams come first, and those of equal size are sorted by name.
  std::ranges::stable_sort(rows, [](const json& a, const json& b) {
    return a["memberCount"] != b["memberCount"] ? a["memberCount"] > b["memberCount"] : a["name"] < b["name"];
  });
  const size_t skip = size_t(call.AskedNumber("skip", 0, 10000));
  const size_t limit = byName ? 100 : size_t(call.AskedNumber("limit", 0, 100));
  json page = json::array();
  // With 130 rows, a skip of 100 and a limit of 50, the page holds rows 100 to 129. A skip beyond
  // the end gives an empty page.
  for (size_t i = skip; i < std::min(rows.size(), skip + limit); i++) page.push_back(rows[i]);
  return {{"data", page}};
}

// ---- What players do

void Teams::CheckDay(Transaction& change, const Call& call) {
  if (!world.limits.Count(change, call.Person(), "team")) throw Refusal{TooEarly, "too many teams for a day"};
}

// What the head of a team decides.
struct TeamWishes {
  // ReadWishes fills these by position, and the first three have the same type, so another order
  // would still compile but mix up level and league.
  int64_t type, level, league;
  std::string description;
};

// Refuses the call if anything isn't allowed.
static TeamWishes ReadWishes(const Words& words, const Call& call) {
  return {call.Number("type", Team::Public, Team::Private), call.Number("requiredLevel", 0, Team::HIGHEST_LEVEL),
          call.Number("requiredLeague", 0, Team::HIGHEST_LEAGUE),
          words.Readable(call.Text("description", 400), &PlayerText::IsForNames)};
}

json Teams::Create(Transaction& change, Call& call) {
  // Seconds. If a player wants to found the same team again within this time, it is the same call once more, whose answer
  // was lost.
  constexpr int64_t REPEAT = 60;
  // The name is trimmed before it is compared and stored, so that a repeated call with the same
  // blanks around it matches the stored one.
  const std::string name = Words::Trimmed(call.Text("name")), own = Of(call.player);
  if (!own.empty()) {
    const Team team = Find(own);
    // A team founded 59 seconds ago still counts as the same call, one founded 60 seconds ago
    // doesn't. Ready teams are left out, since nobody can have just created them.
    const bool isRepeated = team.founded && team.name == name && Now() - team.created < REPEAT;
    if (isRepeated) return MyTeamReply(call.player);
    throw Refusal{Exists, "in a team already"};
  }
  if (!world.words.IsGoodName(name)) throw Refusal{Invalid, "name"};
  CheckDay(change, call);
  const std::string id = "team-" + world.NewId();
  const TeamWishes wishes = ReadWishes(world.words, call);
  // The values go in by position: id, name, icon, type, description, level, league and time. A
  // change to the table's columns has to be followed here.
  change.Run("INSERT INTO team VALUES(?, ?, ?, ?, ?, ?, ?, ?)", id, name, call.Number("icon", 0, Team::LAST_ICON), wishes.type,
             wishes.description, wishes.level, wishes.league, Now());
  // Remembers who wrote the description, so that Forget and TakeOver can find it later.
  change.Run("INSERT INTO described VALUES(?, ?)", id, call.player);
  // The team's row has to be there before, because Find would otherwise take the new id for a team
  // that is gone.
  Enter(change, call.player, id, Head);
  return MyTeamReply(call.player);
}

json Teams::Join(Transaction& change, Call& call) {
  const std::string id = call.Text("teamid"), own = Of(call.player);
  // Without the check for an empty id, a player in no team who sends none would pass for one who
  // has already joined.
  const bool isRepeated = own == id && !id.empty();
  if (isRepeated) return MyTeamReply(call.player);
  if (!own.empty()) throw Refusal{Exists, "in a team already"};
  const Team team = Find(id);
  if (team.id.empty()) throw Refusal{Invalid, "no such team"};
  if (team.type != Team::Public) throw Refusal{NotApproved, "a private team"};
  // Computed members count, too. With 49 members one more may enter, with 50 the team is full.
  if (Members(id).size() >= Team::MOST_MEMBERS) throw Refusal{Full, "the team is full"};
  const json player = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  const bool isGoodEnough = player["levelMax"] >= team.requiredLevel && player["league"] >= team.requiredLeague;
  if (!isGoodEnough) throw Refusal{NotEnough, "level or league"};
  // Stands after the other refusals, so that a try that fails on them doesn't get as far as the
  // day's count.
  CheckDay(change, call);
  Enter(change, call.player, id, Member);
  return MyTeamReply(call.player);
}

json Teams::LeaveTeam(Transaction& change, Call& call) {
  // For a player in no team Leave does nothing, so a call that is sent twice gets the same answer
  // both times.
  Leave(change, call.player);
  return json::object();
}

std::string Teams::LedTeam(const std::string& player) {
  const json row = database.One("SELECT team FROM player WHERE id = ? AND team <> '' AND role = ?", player, Head);
  if (row.is_null()) throw Refusal{NotApproved, "only for the team's head"};
  return row["team"];
}

json Teams::Kick(Transaction& change, Call& call) {
  const std::string team = LedTeam(call.player), who = call.Text("userid");
  if (who == call.player) throw Refusal{Invalid, "not yourself"};
  const std::vector<Player> members = Members(team);
  const auto member = std::ranges::find(members, who, &Player::id);
  // A computed member is let go by teamMates, and as that way doesn't lead through Leave, open
  // requests for help are ended here. Somebody who isn't in the team matches neither branch, and
  // the head just gets the current list.
  if (member != members.end() && member->computed) {
    world.teamMates.Remove(change, *member);
    world.helpRequests.EndComplete(change, team);
  } else if (member != members.end()) {
    Leave(change, who);
    // The note is what GetMine later reports to the player. It is written only here, so those who
    // leave by themselves get none.
    change.Run("INSERT OR IGNORE INTO expelled VALUES(?)", who);
  }
  return {{"data", TeamReply(team)}};
}

json Teams::Edit(Transaction& change, Call& call) {
  const std::string team = LedTeam(call.player);
  const TeamWishes wishes = ReadWishes(world.words, call);
  change.Run("UPDATE team SET type = ?, requiredLevel = ?, requiredLeague = ? WHERE id = ?", wishes.type, wishes.level,
             wishes.league, team);
  // The text has its own statement, which touches the row only if the text differs. So a head who
  // changes just the level doesn't become the author of a description that somebody else wrote,
  // which Forget would later delete with the wrong player's data.
  const int changed = change.Run("UPDATE team SET description = ?1 WHERE id = ?2 AND description <> ?1", wishes.description, team);
  if (changed > 0) change.Run("INSERT OR REPLACE INTO described VALUES(?, ?)", team, call.player);
  // No player comes or goes here, so this one step of Settle is run without the others.
  world.teamMates.Invite(change);
  return {{"data", {{"teamid", team}}}};
}

}  // namespace home
