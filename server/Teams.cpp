#include "Teams.h"

#include <set>

#include "World.h"
#include "framework/util/PlayerText.h"

namespace home {

static constexpr size_t MOST_MEMBERS = 50;
static constexpr int64_t REPEAT = 60;  // the same wish again within this time is the same call
static constexpr size_t FIRST_MATES = 4, MOST_MATES = 19;  // of a founded team

std::vector<Team> Teams::All() {
  std::vector<Team> teams;
  for (const json& each : world.content.Read("teams.json")) {
    Team team;
    team.name = each.value("name", ""), team.id = each.value("id", "team-" + team.name);
    team.description = each.value("description", ""), team.mood = each.value("mood", "");
    team.icon = each.value("icon", 0), team.type = each.value("type", 1);
    team.requiredLevel = each.value("requiredLevel", 0), team.requiredLeague = each.value("requiredLeague", 0);
    team.ready = each.value("members", 10);
    for (const auto& [key, text] : each.items())
      if (key.size() == 2 && key != "id") team.translated[key] = text;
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
  return row.is_null() ? "" : Find(row["team"]).id;  // its author may have taken it out of teams.json
}

static int FirstLevel(const Player& computed) { return Players::FirstLevel(Players::NumberOf(computed.id)); }
// Four of five computed players have a team from the start. The others come into teams that players found.
static bool IsFree(const Player& computed) { return Players::NumberOf(computed.id) % 5 == 0; }

// Ready teams take as many as teams.json says: those that ask most first, each from the top down to whom it takes.
static void FillReadyTeams(std::vector<Team> teams, std::vector<Player*> waiting) {  // the best first
  std::stable_sort(teams.begin(), teams.end(), [](const Team& a, const Team& b) { return a.requiredLevel > b.requiredLevel; });
  for (const Team& team : teams) {
    size_t fitting = 0;
    while (fitting < waiting.size() && FirstLevel(*waiting[fitting]) >= team.requiredLevel) fitting++;
    size_t size = std::min(size_t(team.ready), fitting);
    for (size_t i = 0; i < size; i++) {
      Player& player = *waiting[i * fitting / size];
      player.team = team.id;
      // Teams of fifteen and more get about as far. The smaller they are, the less: so each league has some that stay in it.
      player.pace = std::min({2.0, 10.0 / double(size), 0.5 + 2.5 / double(size)});
    }
    std::erase_if(waiting, [](const Player* each) { return !each->team.empty(); });
  }
}

std::set<std::pair<std::string, std::string>> Teams::Removed() {
  std::set<std::pair<std::string, std::string>> removed;
  for (const json& row : database.Rows("SELECT * FROM removed")) removed.emplace(row["team"], row["player"]);
  return removed;
}

void Teams::PutIntoTeams(std::vector<Player>& computed, int64_t time) {
  std::vector<Team> ready = All();
  std::erase_if(ready, [](const Team& each) { return each.founded; });
  std::vector<Player*> waiting;
  for (Player& each : computed)
    if (FirstLevel(each) >= Players::TEAMS_OPEN && !IsFree(each)) waiting.push_back(&each);
  FillReadyTeams(ready, waiting);
  const std::set<std::pair<std::string, std::string>> removed = Removed();
  for (Player* each : waiting)
    if (removed.contains({each->team, each->id})) each->team.clear();

  std::map<std::string, json> mates;
  for (const json& row : database.Rows("SELECT * FROM mate")) mates[row["player"]] = row;
  for (Player& each : computed) {
    auto mate = mates.find(each.id);
    if (mate == mates.end() || mate->second["joined"] > time) continue;
    each.team = mate->second["team"];
    each.joined = mate->second["joined"];
  }
}

// ---- Mates of founded teams

// The first ones come soon, then one a day.
static int64_t JoinsAfter(size_t mate) {
  constexpr int64_t FIRST[FIRST_MATES] = {120, 300, 900, 3600};
  return mate < FIRST_MATES ? FIRST[mate] : int64_t(mate - FIRST_MATES + 1) * DAY;
}

// Who may come into founded teams; each team begins with others.
struct FreePlayers {
  std::vector<Player> all;
  const Player& At(size_t team, size_t mate) const { return all[(team * MOST_MATES + mate) * 37 % all.size()]; }
  explicit FreePlayers(std::vector<Player> everybody) : all(std::move(everybody)) {
    std::erase_if(all,
                  [](const Player& each) { return !each.computed || !IsFree(each) || FirstLevel(each) < Players::TEAMS_OPEN; });
  }
};

static void Write(Transaction& change, const Player& mate, const std::string& team, int64_t joins) {
  change.Run("INSERT OR REPLACE INTO mate VALUES(?, ?, ?)", mate.id, team, joins);
}

struct Teams::Founded {
  std::vector<Team> teams;
  FreePlayers free;
  std::map<std::string, size_t> players;      // who play, by team
  std::map<std::string, std::string> teamOf;  // by the mate
  std::map<std::string, size_t> sizes;        // mates, with those who were removed: nobody comes in their place
  std::map<std::string, int64_t> late;        // when the next of those may come for whom the team was closed
  std::set<std::pair<std::string, std::string>> removed;
  size_t PlayersIn(const std::string& team) const {
    auto found = players.find(team);
    return found == players.end() ? 0 : found->second;
  }
  // Mates of the team that he would leave: none when he is free, and more than anywhere else where nobody plays.
  size_t MatesWith(const Player& mate) const {
    auto team = teamOf.find(mate.id);
    if (team == teamOf.end()) return 0;
    return PlayersIn(team->second) ? sizes.at(team->second) : MOST_MEMBERS;
  }
};

Teams::Founded Teams::ReadFounded() {
  Founded founded{.teams = All(), .free = FreePlayers(world.players.Everybody(Now())), .removed = Removed()};
  std::erase_if(founded.teams, [](const Team& each) { return !each.founded; });
  for (const json& row : database.Rows("SELECT team, COUNT(*) AS players FROM player GROUP BY team"))
    founded.players[row["team"]] = row["players"];
  for (const json& row : database.Rows("SELECT * FROM mate")) {
    founded.teamOf[row["player"]] = row["team"];
    founded.sizes[row["team"]]++;
  }
  for (const auto& [team, player] : founded.removed) founded.sizes[team]++;
  return founded;
}

void Teams::Invite(Transaction& change) {
  change.Run("DELETE FROM mate WHERE joined > ?", Now());
  MakeRoom(change);
  Founded founded = ReadFounded();
  // There are not enough for all: teams that no player is in any more get those who are left, and give theirs away.
  for (bool isPlayed : {true, false})
    for (size_t size = 0; size < MOST_MATES; size++)
      for (size_t at = 0; at < founded.teams.size(); at++) {
        const Team& team = founded.teams[at];
        size_t mates = founded.sizes[team.id], players = founded.PlayersIn(team.id);
        bool hasRoom = mates == size && mates + players < MOST_MEMBERS - 1;
        if (team.type == Team::Public && hasRoom && (players > 0) == isPlayed) InviteOne(change, founded, at);
      }
}

void Teams::InviteOne(Transaction& change, Founded& founded, size_t at) {
  constexpr int64_t LATE = 600;
  const Team& team = founded.teams[at];
  size_t mate = founded.sizes[team.id];
  int64_t joins = std::min(team.created, Now()) + JoinsAfter(mate), &late = founded.late[team.id];
  bool isLate = joins < Now();
  if (isLate) joins = std::max(late, Now());
  const Player* found = FindMate(founded, at, mate, joins);
  if (!found) return;
  if (isLate) late = joins + LATE;
  if (!found->team.empty()) {
    LetGo(change, *found);
    founded.sizes[found->team]--;
  }
  Write(change, *found, team.id, joins);
  founded.teamOf[found->id] = team.id;
  founded.sizes[team.id]++;
}

const Player* Teams::FindMate(const Founded& founded, size_t at, size_t mate, int64_t joins) const {
  const Team& team = founded.teams[at];
  const Player* elsewhere = nullptr;
  size_t fullest = mate < FIRST_MATES ? std::max<size_t>(mate + 1, 2) : MOST_MATES;  // who has more gives one
  for (size_t i = 0; i < founded.free.all.size(); i++) {
    const Player& each = founded.free.At(at, mate + i);
    size_t size = founded.MatesWith(each);
    if (size > 0 && size <= fullest) continue;
    if (size > 0 && founded.teamOf.at(each.id) != each.team) continue;  // he goes to another one just now
    int level = world.players.LevelOf(each, joins);
    if (level < team.requiredLevel || Players::LeagueOf(level) < team.requiredLeague) continue;
    if (founded.removed.contains({team.id, each.id})) continue;
    if (size == 0) return &each;
    fullest = size;
    elsewhere = &each;
  }
  return founded.PlayersIn(team.id) ? elsewhere : nullptr;
}

void Teams::MakeRoom(Transaction& change) {
  std::vector<Player> everybody = world.players.Everybody(Now());
  std::map<std::string, size_t> sizes;
  for (const Player& each : everybody) sizes[each.team]++;
  std::ranges::stable_sort(everybody, std::greater(), &Player::joined);  // the last one goes first
  for (const Player& each : everybody) {
    if (!each.computed || each.team.empty() || sizes[each.team] < MOST_MEMBERS) continue;
    LetGo(change, each);
    if (!Find(each.team).founded) change.Run("INSERT OR IGNORE INTO removed VALUES(?, ?)", each.team, each.id);
    sizes[each.team]--;
  }
}

void Teams::LetGo(Transaction& change, const Player& mate) {
  world.teamEvents.OnLeave(change, mate);
  world.chat.Notice(change, mate.team, LEFT, mate.id);
  world.chat.LeaveRoom(change, mate.team, mate.id);
  change.Run("DELETE FROM mate WHERE player = ?", mate.id);
}

// `removed` held all who were not in while a team was closed; of those who had to go its room has heard.
void Teams::WriteMates(Transaction& change) {
  std::set<std::string> taken, played;
  for (const json& row : database.Rows("SELECT DISTINCT team FROM player")) played.insert(row["team"]);
  FreePlayers free(world.players.Everybody(Now()));
  std::vector<json> founded = database.Rows("SELECT * FROM team ORDER BY created, id");
  for (bool isPlayed : {true, false})
    for (size_t at = 0; at < founded.size(); at++) {
      std::string team = founded[at]["id"];
      for (size_t i = 0; i < MOST_MATES && played.contains(team) == isPlayed; i++) {
        const Player& mate = free.At(at, i);
        int64_t joined = founded[at]["created"].get<int64_t>() + JoinsAfter(i);
        bool isRemoved = database.Has("SELECT team FROM removed WHERE team = ? AND player = ?", team, mate.id);
        if (joined <= Now() && !isRemoved && taken.insert(mate.id).second) Write(change, mate, team, joined);
      }
    }
  change.Run("DELETE FROM removed WHERE team IN (SELECT id FROM team WHERE type <> ?) AND NOT EXISTS "
             "(SELECT id FROM message WHERE room = team AND author = player AND type = ? AND body GLOB ?)",
             Team::Public, ROOM_NOTICE, "*\"nid\":" + std::to_string(LEFT) + ",*");
}

// ---- Members

std::vector<Player> Teams::Members(const std::string& team) {
  std::vector<Player> members = world.players.Everybody(Now());
  std::erase_if(members, [&](const Player& each) { return each.team != team; });
  std::stable_sort(members.begin(), members.end(), [](const Player& a, const Player& b) { return a.joined < b.joined; });
  // Without a player as its head, the longest neighbour leads.
  bool led = std::any_of(members.begin(), members.end(), [](const Player& each) { return each.leads; });
  for (Player& each : members)
    if (!led && each.computed) led = each.leads = true;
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
                    {"levelMax", each.level}});
    help += each.help, levels += each.level, team.stars += each.stars;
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
  // All his helps so far: his game pays for those whose answer was lost.
  limits.push_back({{"k", "Helps"}, {"v", database.One("SELECT helpScore FROM player WHERE id = ?", player)["helpScore"].dump()}});
  return {{"data", TeamReply(Of(player))}, {"info", {{"keyVals", limits}}}};
}

// Who was removed hears it, unless he has been told.
json Teams::GetMine(Call& call) {
  if (!Of(call.player).empty()) return MyTeamReply(call.player);
  json told = json::array();
  if (database.Has("SELECT player FROM expelled WHERE player = ?", call.player)) told.push_back({{"k", "Removed"}, {"v", "1"}});
  return {{"statusCode", Invalid}, {"message", "in no team"}, {"info", {{"keyVals", told}}}};
}
json Teams::GetTeam(Call& call) { return {{"data", TeamReply(call.Asked("teamid"))}}; }

json Teams::FindTeams(Call& call) {
  bool byName = call.Asked("opt") == "0";
  std::string name = PlayerText::ToCompare(call.Asked("name"));
  json own = database.One("SELECT levelMax, league FROM player WHERE id = ?", call.player);
  std::map<std::string, std::pair<int, int>> counts;  // members and stars
  for (const Player& each : world.players.Everybody(Now())) counts[each.team].first++, counts[each.team].second += each.stars;

  std::vector<json> rows;
  for (Team& team : All()) {
    auto [members, stars] = counts[team.id];
    team.stars = stars;
    bool isGoodEnough = team.requiredLevel <= own["levelMax"] && team.requiredLeague <= own["league"];
    bool isOpen = team.type == Team::Public && members < int(MOST_MEMBERS) && isGoodEnough;
    if (byName ? name.empty() || PlayerText::ToCompare(team.name).find(name) == name.npos : !isOpen) continue;
    rows.push_back({{"teamid", team.id},
                    {"name", team.name},
                    {"type", team.type},
                    {"icon", team.icon},
                    {"memberCount", members},
                    {"levelChest", team.Chest()},
                    {"requiredLevel", team.requiredLevel},
                    {"requiredLeague", team.requiredLeague}});
  }
  std::stable_sort(rows.begin(), rows.end(), [](const json& a, const json& b) {
    return a["memberCount"] != b["memberCount"] ? a["memberCount"] > b["memberCount"] : a["name"] < b["name"];
  });
  size_t skip = std::min(rows.size(), size_t(call.AskedNumber("skip", 0, 10000)));
  size_t limit = byName ? 100 : size_t(call.AskedNumber("limit", 0, 100));
  return {{"data", json(std::vector<json>(rows.begin() + long(skip), rows.begin() + long(std::min(rows.size(), skip + limit))))}};
}

// ---- Coming and going

void Teams::LeaveGone(Transaction& change, const std::string& player) {
  json row = database.One("SELECT team FROM player WHERE id = ? AND team <> ''", player);
  if (!row.is_null() && Find(row["team"]).id.empty()) world.chat.LeaveRoom(change, row["team"], player);
}

void Teams::Enter(Transaction& change, const std::string& player, const std::string& team, eRole role) {
  LeaveGone(change, player);
  world.mates.Tend(change, team);  // what they have said before he came stands above it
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

// That a mate has played last month tells that the clock is right: one that is ahead for an evening takes no team from anybody.
void Teams::ChooseHeads(Transaction& change) {
  std::string lastMonth = Players::Month(Now(), -1);
  change.Run(
      "UPDATE player SET role = ?1 WHERE role = ?2 AND NOT EXISTS "
      "(SELECT month FROM season WHERE season.player = player.id AND month >= ?3) AND EXISTS "
      "(SELECT month FROM season JOIN player AS mate ON mate.id = season.player WHERE mate.team = player.team AND month = ?3)",
      Member, Head, lastMonth);
  change.Run(
      "UPDATE player SET role = ? WHERE id IN (SELECT (SELECT id FROM player WHERE team = team.id ORDER BY role, "
      "NOT EXISTS (SELECT month FROM season WHERE season.player = player.id AND month >= ?), joined, rowid LIMIT 1) FROM team)",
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
    for (const char* sql :
         {"DELETE FROM message WHERE room = ?", "DELETE FROM lastid WHERE room = ?", "DELETE FROM talk WHERE room = ?",
          "DELETE FROM told WHERE room = ?", "DELETE FROM mate WHERE team = ?", "DELETE FROM removed WHERE team = ?",
          "DELETE FROM former WHERE team = ?", "DELETE FROM team WHERE id = ?"})
      change.Run(sql, row["id"]);
}

void Teams::TakeOver(Transaction& change, const std::string& from, const std::string& to) {
  if (!Of(to).empty() || Of(from).empty()) return;
  change.Run("UPDATE player SET (team, role, joined, helpScore, lastHelp, lastPack) = "
             "(SELECT team, role, joined, helpScore, lastHelp, lastPack FROM player WHERE id = ?) WHERE id = ?",
             from, to);
  for (const char* sql :
       {"UPDATE OR REPLACE score SET player = ? WHERE player = ?", "UPDATE OR REPLACE entered SET player = ? WHERE player = ?",
        "UPDATE OR REPLACE helped SET player = ? WHERE player = ?", "UPDATE OR IGNORE former SET player = ? WHERE player = ?"})
    change.Run(sql, to, from);
  change.Run("DELETE FROM expelled WHERE player = ?", to);
  change.Run("UPDATE player SET team = '', role = ? WHERE id = ?", Member, from);
}

// What the head of a team decides.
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
    if (team.founded && team.name == name && Now() - team.created < REPEAT) return MyTeamReply(call.player);
    throw Refusal{Exists, "in a team already"};
  }
  if (!world.words.IsGoodName(name)) throw Refusal{Invalid, "name"};
  CheckDay(change, call);
  std::string id = "team-" + world.NewId();
  Wishes wishes(world.words, call);
  change.Run("INSERT INTO team VALUES(?, ?, ?, ?, ?, ?, ?, ?)", id, name, call.Number("icon", 0, 27), wishes.type,
             wishes.description, wishes.level, wishes.league, Now());
  Enter(change, call.player, id, Head);
  return MyTeamReply(call.player);
}

json Teams::Join(Transaction& change, Call& call) {
  std::string id = call.Text("teamid"), own = Of(call.player);
  if (own == id && !id.empty()) return MyTeamReply(call.player);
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
  change.Run("UPDATE team SET type = ?, description = ?, requiredLevel = ?, requiredLeague = ? WHERE id = ?", wishes.type,
             wishes.description, wishes.level, wishes.league, team);
  Invite(change);
  return {{"data", {{"teamid", team}}}};
}

}  // namespace home
