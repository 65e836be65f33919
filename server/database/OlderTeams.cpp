// The teams and their events in the data of servers from before 31 December 2026.
#include <algorithm>
#include <set>

#include "World.h"
#include "database/Older.h"
#include "teams/Seating.h"

namespace home {

// ---- Courses of team events

// The rounds of each window of the calendar that players may still ask about, the latest window first.
static std::vector<std::vector<Course>> PastWindows(World& world, eTeamEvent event) {
  std::vector<std::vector<Course>> windows;
  for (int64_t time = world.Now(); time > world.Now() - LATEST_PRIZE; time -= DAY) {
    std::vector<Course> rounds = Courses::Planned(world, event, time);
    if (rounds.empty()) continue;
    time = rounds[0].from;
    windows.push_back(std::move(rounds));
  }
  return windows;
}

void TakeOverPastCourses(World& world, Transaction& change) {
  if (world.database.Has("SELECT id FROM course")) return;
  for (eTeamEvent event : TEAM_EVENTS)
    for (const std::vector<Course>& rounds : PastWindows(world, event))
      for (const Course& each : rounds) Courses::Write(world, change, each);
}

// ---- Computed players in founded teams

static void WriteMates(World& world, Transaction& change) {
  const FreeNeighbours free(world.players.Everybody(world.Now()));
  const std::vector<json> teams = world.database.Rows("SELECT * FROM team ORDER BY created, id");
  std::set<std::string> taken, played;
  for (const json& row : world.database.Rows("SELECT DISTINCT team FROM player")) played.insert(row["team"]);
  for (bool isPlayed : {true, false})
    for (size_t number = 0; number < teams.size(); number++) {
      const std::string team = teams[number]["id"];
      if (played.contains(team) != isPlayed) continue;
      for (size_t place = 0; place < Seating::MOST_MATES; place++) {
        const Player& mate = free.At(number, place);
        const int64_t joined = teams[number]["created"].get<int64_t>() + Seating::JoinsAfter(place);
        const bool isRemoved = world.database.Has("SELECT team FROM removed WHERE team = ? AND player = ?", team, mate.id);
        if (joined > world.Now() || isRemoved || taken.contains(mate.id)) continue;
        taken.insert(mate.id);
        change.Run("INSERT OR REPLACE INTO mate VALUES(?, ?, ?)", mate.id, team, joined);
      }
    }
  // In these databases, `removed` also holds players who only couldn't come while a team was closed. When a head removed
  // somebody, the team's room heard of it: these rows stay.
  change.Run("DELETE FROM removed WHERE team IN (SELECT id FROM team WHERE type <> ?) AND NOT EXISTS "
             "(SELECT id FROM message WHERE room = team AND author = player AND type = ? AND body GLOB ?)",
             Team::Public, ROOM_NOTICE, "*\"nid\":" + std::to_string(LEFT) + ",*");
}

// ---- What teams have reached

// On these servers, the computed members of small ready teams won more levels. So that no player's team falls back, it keeps
// the difference as points of former members.
static void KeepReached(World& world, Transaction& change) {
  for (const json& row : world.database.Rows("SELECT DISTINCT team FROM player")) {
    const Team team = world.teams.Find(row["team"]);
    std::vector<Player> mates = world.teams.Members(row["team"]);
    std::erase_if(mates, [](const Player& each) { return !each.computed; });
    if (team.id.empty() || team.founded || mates.empty()) continue;
    for (eTeamEvent event : TEAM_EVENTS)
      for (int64_t time = world.Now(); time > world.Now() - LATEST_PRIZE; time -= DAY) {
        const std::vector<Course> rounds = Courses::Planned(world, event, time);
        if (rounds.empty()) continue;
        const Course& course = rounds.back();
        const int64_t to = std::min(world.Now(), course.to);
        int64_t missing = 0;
        for (Player mate : mates) {
          missing -= Neighbours::Won(mate, course.from, to);
          mate.pace = std::min(2.0, 10.0 / double(mates.size()));  // as it was
          missing += Neighbours::Won(mate, course.from, to);
        }
        world.teamPoints.AddFormer(change, team.id, course.id, "", missing);
        time = course.from;
      }
  }
}

void TakeOverTeams(World& world, Transaction& change) {
  WriteMates(world, change);
  KeepReached(world, change);
}

}  // namespace home
