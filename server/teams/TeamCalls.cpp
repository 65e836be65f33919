/*
 * Answers the games' calls about teams. The constructor binds each path to a method, which reads
 * its arguments from the call, throws a Refusal where something speaks against it, and otherwise
 * returns JSON. Create and Join first look for a repeated call, then check the present team, and
 * change the player's team through Teams::Enter only after their checks. Kick and Edit get their
 * team from LedTeam, not from the game. Most answers about a team come from TeamReply, which reads
 * the team and its members anew, so it has to run after the changes.
 */
#include "teams/TeamCalls.h"

#include <algorithm>
#include <map>

#include "World.h"
#include "framework/util/PlayerText.h"
#include "online/api/TeamSize.h"

namespace home {

TeamCalls::TeamCalls(World& world) : Part(world) {
  world.calls.Add("GET", "/api/team/myTeam", this, &TeamCalls::GetMine);
  world.calls.Add("PUT", "/api/team/myTeam", this, &TeamCalls::Edit);
  world.calls.Add("GET", "/api/team/info", this, &TeamCalls::GetTeam);
  world.calls.Add("GET", "/api/team/find", this, &TeamCalls::FindTeams);
  world.calls.Add("POST", "/api/team/create", this, &TeamCalls::Create);
  world.calls.Add("POST", "/api/team/join", this, &TeamCalls::Join);
  world.calls.Add("POST", "/api/team/leave", this, &TeamCalls::Leave);
  world.calls.Add("POST", "/api/team/kick", this, &TeamCalls::Kick);
}

// ---- To look at

json TeamCalls::TeamReply(const std::string& id) {
  // A copy, so the stars added up below change only this answer. An empty id means that no team
  // was found.
  Team team = world.teams.Find(id);
  if (team.id.empty()) throw Refusal{Invalid, "no such team"};
  json rows = json::array();
  int help = 0, levels = 0;
  for (const Player& each : world.teams.Members(id)) {
    rows.push_back({{"userid", each.id},
                    {"username", each.name},
                    {"role", each.leads ? Team::Head : Team::Member},
                    {"avatarId", each.avatar},
                    {"frameId", each.frame},
                    {"helpScore", each.help},
                    {"levelMax", each.level},
                    {"computed", each.computed}});
    help += each.help;
    levels += each.level;
    // Has to be done before Chest() is asked below, since the chest's level comes from this sum:
    // 6000 stars give 1 + 6000 / 2500 = 3, and from 10000 stars on it stays 5.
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

// Looks up the player's team by itself, so Create and Join can call it right after Teams::Enter
// and answer with the new team. All values in "keyVals" are sent as text, numbers too.
json TeamCalls::MyTeamReply(const std::string& player) {
  static const std::pair<const char*, int64_t> LIMITS[] = {{"HelpWait", HelpRequests::WAIT},
                                                           {"HelpMax", HelpRequests::HELPERS},
                                                           {"PackWait", HelpRequests::WAIT},
                                                           {"PackMax", HelpRequests::PACK_HELPERS},
                                                           {"StopWait", HelpRequests::CANCEL_WAIT}};
  json info = json::array();
  for (auto [key, value] : LIMITS) info.push_back({{"k", key}, {"v", std::to_string(value)}});
  // How often the player has ever helped: the game pays for each help, also where the answer was lost.
  info.push_back({{"k", "Helps"}, {"v", database.One("SELECT helpScore FROM player WHERE id = ?", player)["helpScore"].dump()}});
  return {{"data", TeamReply(world.teams.Of(player))}, {"info", {{"keyVals", info}}}};
}

// Being in no team is answered with a status inside a normal reply instead of a thrown Refusal,
// because the reply also has to carry "Removed". Asking doesn't delete the row in expelled, so the
// next call can report it again.
json TeamCalls::GetMine(Transaction&, Call& call) {
  if (!world.teams.Of(call.player).empty()) return MyTeamReply(call.player);
  json info = json::array();
  const bool isRemoved = database.Has("SELECT player FROM expelled WHERE player = ?", call.player);  // by the head of a team
  if (isRemoved) info.push_back({{"k", "Removed"}, {"v", "1"}});
  return {{"statusCode", Invalid}, {"message", "in no team"}, {"info", {{"keyVals", info}}}};
}

json TeamCalls::GetTeam(Transaction&, Call& call) { return {{"data", TeamReply(call.Asked("teamid"))}}; }

// Either the teams that have a text in their names, or all that the player could enter now.
json TeamCalls::FindTeams(Transaction&, Call& call) {
  // Only "0" searches by name; any other value lists the teams that are open to this player.
  const bool byName = call.Asked("opt") == "0";
  const std::string name = PlayerText::ToCompare(call.Asked("name"));
  const json own = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  // Going through all players once gives the sums for all teams, instead of asking for the members
  // of each. A team that nobody is in gets 0 from the map.
  std::map<std::string, int> members, stars;  // by team
  for (const Player& each : world.players.Everybody(Now())) {
    members[each.team]++;
    stars[each.team] += each.stars;
  }

  std::vector<json> rows;
  for (Team& team : world.teams.All()) {
    team.stars = stars[team.id];
    // An empty text would be found at the start of every name, so it has to be ruled out. Both
    // sides go through ToCompare, to be matched in the same form.
    const bool isCalledSo = !name.empty() && PlayerText::ToCompare(team.name).find(name) != name.npos;
    const bool isGoodEnough = team.requiredLevel <= own["levelMax"] && team.requiredLeague <= own["league"];
    const bool isOpen = team.type == Team::Public && members[team.id] < MOST_TEAM_MEMBERS && isGoodEnough;
    // A search by name also shows teams that are private, full or too demanding. Join checks all
    // this again.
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
  // The fullest teams come first, and equally full ones by name. A fixed order matters because
  // games fetch the list in pages, and a shifting one would repeat or miss teams.
  std::ranges::stable_sort(rows, [](const json& a, const json& b) {
    return a["memberCount"] != b["memberCount"] ? a["memberCount"] > b["memberCount"] : a["name"] < b["name"];
  });
  const size_t skip = size_t(call.AskedNumber("skip", 0, 10000));
  const size_t limit = byName ? 100 : size_t(call.AskedNumber("limit", 0, 100));
  json page = json::array();
  // With 25 rows, skip 20 and limit 10 this gives rows 20 to 24. A skip beyond the end gives an
  // empty page.
  for (size_t i = skip; i < std::min(rows.size(), skip + limit); i++) page.push_back(rows[i]);
  return {{"data", page}};
}

// ---- To be in

// A player who switches names the team to leave. Teams::Enter then lets the player out of it, in the same transaction. So
// whatever speaks against the new team, the player still has the old one.
static void CheckPresentTeam(const Call& call, const std::string& team) {
  // The team to leave must be the one the server has for the player. A game that still shows
  // another team is refused, so nobody loses a team without having named it.
  const bool mayEnter = team.empty() || call.Text("leave") == team;
  if (!mayEnter) throw Refusal{Exists, "in a team already"};
}

// Counts by call.Person(), not by call.player. Create and Join call it only after their check for
// a repeated call, so a lost answer doesn't use up another try.
void TeamCalls::CheckDay(Transaction& change, const Call& call) {
  if (!world.limits.Count(change, call.Person(), "team")) throw Refusal{TooEarly, "too many teams for a day"};
}

// What the head of a team decides.
struct TeamWishes {
  int64_t type, level, league;
  std::string description;
};

// Refuses the call if anything isn't allowed.
static TeamWishes ReadWishes(const Words& words, const Call& call) {
  // Judges each letter by itself, by the rule for names, and ignores the first argument. Create
  // and Edit both read their wishes here, so the same ranges hold for a new team and a changed
  // one.
  const auto isAllowed = [](std::string_view, char32_t letter) { return PlayerText::IsForNames(letter); };
  return {call.Number("type", Team::Public, Team::Private), call.Number("requiredLevel", 0, Team::HIGHEST_LEVEL),
          call.Number("requiredLeague", 0, Team::HIGHEST_LEAGUE), words.Readable(call.Text("description", 400), isAllowed)};
}

json TeamCalls::Create(Transaction& change, Call& call) {
  // Seconds. If a player wants to found the same team again within this time, it is the same call once more, whose answer
  // was lost.
  constexpr int64_t REPEAT = 60;
  // Trimmed before it is compared and stored. Otherwise a repeated call with a blank at the end
  // wouldn't match the name of the team it has founded.
  const std::string name = Words::Trimmed(call.Text("name")), own = world.teams.Of(call.player);
  const Team present = world.teams.Find(own);
  // A team founded at 1000 is taken for the same one up to 1059, and no longer at 1060. This has
  // to come before CheckPresentTeam: the player is already in the new team, while the repeated
  // call still names the old one, or none, and would be refused.
  const bool isRepeated = present.founded && present.name == name && Now() - present.created < REPEAT;
  if (isRepeated) return MyTeamReply(call.player);
  CheckPresentTeam(call, own);
  if (!world.words.IsGoodName(name)) throw Refusal{Invalid, "name"};
  CheckDay(change, call);
  const std::string id = "team-" + world.NewId();
  const TeamWishes wishes = ReadWishes(world.words, call);
  change.Run("INSERT INTO team VALUES(?, ?, ?, ?, ?, ?, ?, ?)", id, name, call.Number("icon", 0, Team::LAST_ICON), wishes.type,
             wishes.description, wishes.level, wishes.league, Now());
  // Notes whose description this is. Edit replaces the row when somebody changes the text.
  change.Run("INSERT INTO described VALUES(?, ?)", id, call.player);
  world.teams.Enter(change, call.player, id, Team::Head);
  return MyTeamReply(call.player);
}

json TeamCalls::Join(Transaction& change, Call& call) {
  const std::string id = call.Text("teamid"), own = world.teams.Of(call.player);
  // Without the second condition, a player in no team who sends an empty id would count as a
  // member already.
  const bool isRepeated = own == id && !id.empty();
  if (isRepeated) return MyTeamReply(call.player);
  CheckPresentTeam(call, own);
  const Team team = world.teams.Find(id);
  if (team.id.empty()) throw Refusal{Invalid, "no such team"};
  if (team.type != Team::Public) throw Refusal{NotApproved, "a private team"};
  // Computed members take up places too. That's why Seating stops inviting one short of this
  // number.
  if (world.teams.Members(id).size() >= MOST_TEAM_MEMBERS) throw Refusal{Full, "the team is full"};
  const json player = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  const bool isGoodEnough = player["levelMax"] >= team.requiredLevel && player["league"] >= team.requiredLeague;
  if (!isGoodEnough) throw Refusal{NotEnough, "level or league"};
  // Last of the checks, so an attempt that fails one of those above never gets as far as the
  // count.
  CheckDay(change, call);
  world.teams.Enter(change, call.player, id, Team::Member);
  return MyTeamReply(call.player);
}

json TeamCalls::Leave(Transaction& change, Call& call) {
  world.teams.Leave(change, call.player);
  return json::object();
}

// ---- To lead

std::string TeamCalls::LedTeam(const std::string& player) {
  // One query covers all that can be wrong: an unknown player, one in no team, and one who is only
  // a member all give no row. Since callers use the returned team, a head can change no other.
  const json row = database.One("SELECT team FROM player WHERE id = ? AND team <> '' AND role = ?", player, Team::Head);
  if (row.is_null()) throw Refusal{NotApproved, "only for the team's head"};
  return row["team"];
}

json TeamCalls::Kick(Transaction& change, Call& call) {
  const std::string team = LedTeam(call.player), who = call.Text("userid");
  if (who == call.player) throw Refusal{Invalid, "not yourself"};
  const std::vector<Player> members = world.teams.Members(team);
  // Sought only among the head's own members. If nobody is found, nothing changes and the team is
  // shown as it is, so a repeated call gets a normal answer.
  const auto member = std::ranges::find(members, who, &Player::id);
  // Computed members go through TeamMates. Players leave as if by themselves, and are also noted
  // in expelled, from which GetMine tells them that they were removed.
  if (member != members.end() && member->computed) {
    world.teamMates.Remove(change, *member);
    world.helpRequests.EndComplete(change, team);
  } else if (member != members.end()) {
    world.teams.Leave(change, who);
    change.Run("INSERT OR IGNORE INTO expelled VALUES(?)", who);
  }
  return {{"data", TeamReply(team)}};
}

json TeamCalls::Edit(Transaction& change, Call& call) {
  const std::string team = LedTeam(call.player);
  const TeamWishes wishes = ReadWishes(world.words, call);
  change.Run("UPDATE team SET type = ?, requiredLevel = ?, requiredLeague = ? WHERE id = ?", wishes.type, wishes.level,
             wishes.league, team);
  // Apart from the other wishes, because the number of changed rows tells whether the text is a
  // new one. So described names who last changed the text, not who last changed a level.
  const int changed = change.Run("UPDATE team SET description = ?1 WHERE id = ?2 AND description <> ?1", wishes.description, team);
  if (changed > 0) change.Run("INSERT OR REPLACE INTO described VALUES(?, ?)", team, call.player);
  // Has to follow the update: Seating goes by the team's type and its required level and league
  // when it chooses who may come.
  world.teamMates.Invite(change);
  return {{"data", {{"teamid", team}}}};
}

}  // namespace home
