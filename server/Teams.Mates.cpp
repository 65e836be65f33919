// Which computed players are in which team.
//
// Those in ready teams are worked out from teams.json, always in the same way. Those in founded teams are written down in the
// table `mate`, some of them ahead of the time at which they come.
#include <set>

#include "World.h"

namespace home {

// ---- Ready teams

static int FirstLevel(const Player& computed) { return Players::FirstLevel(Players::NumberOf(computed.id)); }
// Four of five computed players are in ready teams from the start. The others come into teams that players found.
static bool IsFree(const Player& computed) { return Players::NumberOf(computed.id) % 5 == 0; }

// Gives each ready team as many members as teams.json says. The team with the highest required level chooses first. It takes
// players from everywhere between the best one and the last one who is good enough. `waiting` begins with the best player.
static void FillReadyTeams(std::vector<Team> teams, std::vector<Player*> waiting) {
  std::stable_sort(teams.begin(), teams.end(), [](const Team& a, const Team& b) { return a.requiredLevel > b.requiredLevel; });
  for (const Team& team : teams) {
    size_t fitting = 0;
    while (fitting < waiting.size() && FirstLevel(*waiting[fitting]) >= team.requiredLevel) fitting++;
    size_t size = std::min(size_t(team.ready), fitting);
    for (size_t i = 0; i < size; i++) {
      Player& player = *waiting[i * fitting / size];
      player.team = team.id;
      // All teams with more than 15 members win about the same number of levels together. Smaller ones win less. So in each
      // league there are some that stay in it.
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
  for (Player* each : waiting) {
    bool isRemoved = removed.contains({each->team, each->id});
    if (isRemoved) each->team.clear();
  }

  std::map<std::string, json> mates;
  for (const json& row : database.Rows("SELECT * FROM mate")) mates[row["player"]] = row;
  for (Player& each : computed) {
    auto mate = mates.find(each.id);
    bool hasCome = mate != mates.end() && mate->second["joined"] <= time;
    if (!hasCome) continue;
    each.team = mate->second["team"];
    each.joined = mate->second["joined"];
  }
}

// ---- Founded teams

// A team has places for 19 computed players. The first four of them come soon after it was founded.
static constexpr size_t FIRST_MATES = 4, MOST_MATES = 19;

// How long after the founding the player for a place comes, in seconds. After the first four, one comes each day.
static int64_t JoinsAfter(size_t place) {
  constexpr int64_t FIRST[FIRST_MATES] = {120, 300, 900, 3600};
  return place < FIRST_MATES ? FIRST[place] : int64_t(place - FIRST_MATES + 1) * DAY;
}

// The computed players who may come into founded teams. `At` gives them in an order that differs from team to team, so that
// teams begin with different ones.
struct FreePlayers {
  std::vector<Player> all;
  const Player& At(size_t team, size_t number) const {
    constexpr size_t STEP = 37;
    return all[(team * MOST_MATES + number) * STEP % all.size()];
  }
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
  std::map<std::string, size_t> players;      // people who play, by team
  std::map<std::string, std::string> teamOf;  // by the computed player
  std::map<std::string, size_t> mates;        // computed players, by team
  std::map<std::string, size_t>
      places;       // those that are taken, by team; also those of removed players, since nobody comes in their place
  // By team: if it was closed for a while, those who should have come then come one after the other, and the next one no
  // earlier than this.
  std::map<std::string, int64_t> nextLate;
  std::set<std::pair<std::string, std::string>> removed;
  size_t PlayersIn(const std::string& team) const {
    auto found = players.find(team);
    return found == players.end() ? 0 : found->second;
  }
  // How many computed players are in the team that this one would have to leave; 0 if there is none. A team in which nobody
  // plays counts as the fullest of all, since nobody there would miss a computed player.
  size_t MatesWith(const Player& computed) const {
    auto team = teamOf.find(computed.id);
    if (team == teamOf.end()) return 0;
    return PlayersIn(team->second) > 0 ? mates.at(team->second) : MOST_MEMBERS;
  }
};

Teams::Founded Teams::ReadFounded() {
  Founded founded{.teams = All(), .free = FreePlayers(world.players.Everybody(Now())), .removed = Removed()};
  std::erase_if(founded.teams, [](const Team& each) { return !each.founded; });
  for (const json& row : database.Rows("SELECT team, COUNT(*) AS players FROM player GROUP BY team"))
    founded.players[row["team"]] = row["players"];
  for (const json& row : database.Rows("SELECT * FROM mate")) {
    founded.teamOf[row["player"]] = row["team"];
    founded.mates[row["team"]]++;
    founded.places[row["team"]]++;
  }
  for (const auto& [team, player] : founded.removed) founded.places[team]++;
  return founded;
}

// Deletes the computed players who are still to come, so that they can be chosen anew. But when the clock is behind, as after
// the computer's battery was empty, players who have long come seem to be still to come. They stay. Only if the clock still
// says so a day later, it is right now, and was ahead before.
void Teams::ForgetPlanned(Transaction& change) {
  json dealt = database.One("SELECT time FROM dealt WHERE EXISTS (SELECT player FROM mate)");
  int64_t last = dealt.is_null() ? 0 : dealt["time"].get<int64_t>();
  bool isClockBehind = last > Now();
  if (!isClockBehind) change.Run("DELETE FROM mate WHERE joined > ?", Now());
  change.Run("DELETE FROM dealt");
  change.Run("INSERT INTO dealt VALUES(?)", isClockBehind ? std::min(last, Now() + DAY) : Now());
}

// Settles which computed players come into founded teams, and when, and writes it down ahead. So whoever has come stays, even
// if the team's head later asks for higher levels.
void Teams::Invite(Transaction& change) {
  ForgetPlanned(change);
  MakeRoom(change);
  Founded founded = ReadFounded();
  // There aren't enough computed players for all teams. So teams in which somebody plays choose first, and each gets its first
  // member before any gets its second one.
  for (bool isPlayed : {true, false})
    for (size_t place = 0; place < MOST_MATES; place++)
      for (size_t i = 0; i < founded.teams.size(); i++) {
        const Team& team = founded.teams[i];
        size_t taken = founded.places[team.id], players = founded.PlayersIn(team.id);
        bool isTurn = taken == place && (players > 0) == isPlayed;
        bool hasRoom = taken + players < MOST_MEMBERS - 1;  // one place stays free for a player
        if (isTurn && hasRoom && team.type == Team::Public) InviteOne(change, founded, i);
      }
}

// `number` is that of the team in `founded`.
void Teams::InviteOne(Transaction& change, Founded& founded, size_t number) {
  constexpr int64_t PAUSE = 600;  // seconds between two who are late
  const Team& team = founded.teams[number];
  size_t place = founded.places[team.id];
  int64_t joins = std::min(team.created, Now()) + JoinsAfter(place);
  bool isLate = joins < Now();
  if (isLate) joins = std::max(founded.nextLate[team.id], Now());

  const Player* found = FindMate(founded, number, place, joins);
  if (!found) return;
  if (isLate) founded.nextLate[team.id] = joins + PAUSE;
  if (!found->team.empty()) {
    LetGo(change, *found);
    founded.mates[found->team]--;
    founded.places[found->team]--;
  }
  Write(change, *found, team.id, joins);
  founded.teamOf[found->id] = team.id;
  founded.mates[team.id]++;
  founded.places[team.id]++;
}

// The computed player who comes into a team next: one who is in no team yet. If there is none, a team in which somebody plays
// gets one from another team: for its first members from the fullest team, and later only from a team in which nobody plays.
const Player* Teams::FindMate(const Founded& founded, size_t number, size_t place, int64_t joins) const {
  const Team& team = founded.teams[number];
  auto own = founded.mates.find(team.id);
  size_t mates = own == founded.mates.end() ? 0 : own->second;
  // Only a team with more computed players than this gives one away.
  size_t enough = mates < FIRST_MATES ? std::max<size_t>(mates + 1, 2) : MOST_MATES;

  const Player* elsewhere = nullptr;
  for (size_t i = 0; i < founded.free.all.size(); i++) {
    const Player& each = founded.free.At(number, place + i);
    size_t matesThere = founded.MatesWith(each);
    bool isFree = matesThere == 0;
    if (!isFree && matesThere <= enough) continue;
    bool isMoving = !isFree && founded.teamOf.at(each.id) != each.team;  // to another team just now
    if (isMoving) continue;
    int level = world.players.LevelOf(each, joins);
    if (level < team.requiredLevel || Players::LeagueOf(level) < team.requiredLeague) continue;
    if (founded.removed.contains({team.id, each.id})) continue;
    if (isFree) return &each;
    enough = matesThere;
    elsewhere = &each;
  }
  return founded.PlayersIn(team.id) > 0 ? elsewhere : nullptr;
}

// In each full team one computed player goes. So no player ever finds a team closed because of computed ones.
void Teams::MakeRoom(Transaction& change) {
  std::vector<Player> everybody = world.players.Everybody(Now());
  std::map<std::string, size_t> sizes;
  for (const Player& each : everybody) sizes[each.team]++;
  std::ranges::stable_sort(everybody, std::greater(), &Player::joined);  // the one who came last goes first
  for (const Player& each : everybody) {
    if (!each.computed || each.team.empty() || sizes[each.team] < MOST_MEMBERS) continue;
    LetGo(change, each);
    if (!Find(each.team).founded) change.Run("INSERT OR IGNORE INTO removed VALUES(?, ?)", each.team, each.id);
    sizes[each.team]--;
  }
}

void Teams::LetGo(Transaction& change, const Player& computed) {
  world.teamEvents.OnLeave(change, computed);
  world.chat.Notice(change, computed.team, LEFT, computed.id);
  world.chat.LeaveRoom(change, computed.team, computed.id);
  change.Run("DELETE FROM mate WHERE player = ?", computed.id);
}

// ---- What older servers wrote

void Teams::WriteMates(Transaction& change) {
  std::set<std::string> taken, played;
  for (const json& row : database.Rows("SELECT DISTINCT team FROM player")) played.insert(row["team"]);
  FreePlayers free(world.players.Everybody(Now()));
  std::vector<json> founded = database.Rows("SELECT * FROM team ORDER BY created, id");
  for (bool isPlayed : {true, false})
    for (size_t number = 0; number < founded.size(); number++) {
      std::string team = founded[number]["id"];
      if (played.contains(team) != isPlayed) continue;
      for (size_t place = 0; place < MOST_MATES; place++) {
        const Player& mate = free.At(number, place);
        int64_t joined = founded[number]["created"].get<int64_t>() + JoinsAfter(place);
        bool isRemoved = database.Has("SELECT team FROM removed WHERE team = ? AND player = ?", team, mate.id);
        if (joined > Now() || isRemoved || taken.contains(mate.id)) continue;
        taken.insert(mate.id);
        Write(change, mate, team, joined);
      }
    }
  // In older databases, `removed` also holds players who only couldn't come while a team was closed. When a captain removed
  // somebody, the team's room heard of it: these rows stay.
  change.Run("DELETE FROM removed WHERE team IN (SELECT id FROM team WHERE type <> ?) AND NOT EXISTS "
             "(SELECT id FROM message WHERE room = team AND author = player AND type = ? AND body GLOB ?)",
             Team::Public, ROOM_NOTICE, "*\"nid\":" + std::to_string(LEFT) + ",*");
}

}  // namespace home
