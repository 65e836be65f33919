#include <set>

#include "World.h"

namespace home {

// ---- Who is in which team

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

// ---- Who comes into founded teams

static constexpr size_t FIRST_MATES = 4, MOST_MATES = 19;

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
  std::map<std::string, size_t> mates;        // who are there
  std::map<std::string, size_t> places;       // theirs, and of those who were removed: nobody comes in their place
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
    return PlayersIn(team->second) ? mates.at(team->second) : MOST_MEMBERS;
  }
};

Teams::Founded Teams::ReadFounded() {
  Founded founded{.teams = All(), .free = FreePlayers(world.players.Everybody(Now())), .removed = Removed()};
  std::erase_if(founded.teams, [](const Team& each) { return !each.founded; });
  for (const json& row : database.Rows("SELECT team, COUNT(*) AS players FROM player GROUP BY team"))
    founded.players[row["team"]] = row["players"];
  for (const json& row : database.Rows("SELECT * FROM mate")) {
    founded.teamOf[row["player"]] = row["team"];
    founded.mates[row["team"]]++, founded.places[row["team"]]++;
  }
  for (const auto& [team, player] : founded.removed) founded.places[team]++;
  return founded;
}

// A clock that is behind, as after an empty battery, sends nobody away. If it says the same a day later, it was ahead before.
void Teams::ForgetPlanned(Transaction& change) {
  json dealt = database.One("SELECT time FROM dealt WHERE EXISTS (SELECT player FROM mate)");
  int64_t last = dealt.is_null() ? 0 : dealt["time"].get<int64_t>();
  if (last <= Now()) change.Run("DELETE FROM mate WHERE joined > ?", Now());
  change.Run("DELETE FROM dealt");
  change.Run("INSERT INTO dealt VALUES(?)", last <= Now() ? Now() : std::min(last, Now() + DAY));
}

void Teams::Invite(Transaction& change) {
  ForgetPlanned(change);
  MakeRoom(change);
  Founded founded = ReadFounded();
  // There are not enough for all: teams that no player is in any more get those who are left, and give theirs away.
  for (bool isPlayed : {true, false})
    for (size_t place = 0; place < MOST_MATES; place++)
      for (size_t at = 0; at < founded.teams.size(); at++) {
        const Team& team = founded.teams[at];
        size_t taken = founded.places[team.id], players = founded.PlayersIn(team.id);
        bool hasRoom = taken == place && taken + players < MOST_MEMBERS - 1;
        if (team.type == Team::Public && hasRoom && (players > 0) == isPlayed) InviteOne(change, founded, at);
      }
}

void Teams::InviteOne(Transaction& change, Founded& founded, size_t at) {
  constexpr int64_t LATE = 600;
  const Team& team = founded.teams[at];
  size_t mate = founded.places[team.id];
  int64_t joins = std::min(team.created, Now()) + JoinsAfter(mate), &late = founded.late[team.id];
  bool isLate = joins < Now();
  if (isLate) joins = std::max(late, Now());
  const Player* found = FindMate(founded, at, mate, joins);
  if (!found) return;
  if (isLate) late = joins + LATE;
  if (!found->team.empty()) {
    LetGo(change, *found);
    founded.mates[found->team]--, founded.places[found->team]--;
  }
  Write(change, *found, team.id, joins);
  founded.teamOf[found->id] = team.id;
  founded.mates[team.id]++, founded.places[team.id]++;
}

const Player* Teams::FindMate(const Founded& founded, size_t at, size_t mate, int64_t joins) const {
  const Team& team = founded.teams[at];
  const Player* elsewhere = nullptr;
  auto own = founded.mates.find(team.id);
  size_t mates = own == founded.mates.end() ? 0 : own->second;
  size_t fullest = mates < FIRST_MATES ? std::max<size_t>(mates + 1, 2) : MOST_MATES;  // who has more gives one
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

}  // namespace home
