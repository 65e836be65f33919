#include "teams/TeamMates.h"

#include <algorithm>
#include <map>

#include "World.h"
#include "online/api/TeamSize.h"
#include "teams/Seating.h"

namespace home {

std::set<std::pair<std::string, std::string>> TeamMates::GetRemoved() {
  std::set<std::pair<std::string, std::string>> removed;
  for (const json& row : database.Rows("SELECT * FROM removed")) removed.emplace(row["team"], row["player"]);
  return removed;
}

// ---- Who is where

static int FirstLevel(const Player& neighbour) { return Neighbours::FirstLevel(Neighbours::NumberOf(neighbour.id)); }

// Gives each ready team as many members as teams.json says. The team with the highest required level chooses first. It takes
// players from everywhere between the best one and the last one who is good enough. `waiting` begins with the best player.
static void FillReadyTeams(std::vector<Team> teams, std::vector<Player*> waiting) {
  std::ranges::stable_sort(teams, std::greater(), &Team::requiredLevel);
  for (const Team& team : teams) {
    size_t fitting = 0;
    while (fitting < waiting.size() && FirstLevel(*waiting[fitting]) >= team.requiredLevel) fitting++;
    const size_t size = std::min(size_t(team.ready), fitting);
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

void TeamMates::PutIntoTeams(std::vector<Player>& neighbours, int64_t time) {
  std::vector<Team> ready = world.teams.All();
  std::erase_if(ready, [](const Team& each) { return each.founded; });
  std::vector<Player*> forReadyTeams;
  for (Player& each : neighbours)
    if (FirstLevel(each) >= TEAMS_OPEN && !Neighbours::IsForFoundedTeams(each)) forReadyTeams.push_back(&each);
  FillReadyTeams(ready, forReadyTeams);
  const std::set<std::pair<std::string, std::string>> removed = GetRemoved();
  for (Player* each : forReadyTeams) {
    const bool isRemoved = removed.contains({each->team, each->id});
    if (isRemoved) each->team.clear();
  }

  std::map<std::string, json> inFoundedTeams;  // by player
  for (const json& row : database.Rows("SELECT * FROM mate")) inFoundedTeams[row["player"]] = row;
  for (Player& each : neighbours) {
    auto mate = inFoundedTeams.find(each.id);
    const bool hasCome = mate != inFoundedTeams.end() && mate->second["joined"] <= time;
    if (!hasCome) continue;
    each.team = mate->second["team"];
    each.joined = mate->second["joined"];
  }
}

// ---- Who comes

// Neighbours who are still to come can be chosen anew. But when the clock is behind, as after the computer's battery was
// empty, players who have long come seem to be still to come. They stay. Only if the clock still says so a day later, it is
// right now, and was ahead before.
void TeamMates::ForgetInvited(Transaction& change) {
  const json dealt = database.One("SELECT time FROM dealt WHERE EXISTS (SELECT player FROM mate)");
  const int64_t last = dealt.is_null() ? 0 : dealt["time"].get<int64_t>();
  const bool isClockBehind = last > Now();
  if (!isClockBehind) change.Run("DELETE FROM mate WHERE joined > ?", Now());
  change.Run("DELETE FROM dealt");
  change.Run("INSERT INTO dealt VALUES(?)", isClockBehind ? std::min(last, Now() + DAY) : Now());
}

// The founded teams and their members as they are now.
static Seating ReadSeating(World& world) {
  Seating seating{.free = FreeNeighbours(world.players.Everybody(world.Now()))};
  seating.levelAt = [&world](const Player& each, int64_t time) { return world.neighbours.LevelAt(each, time); };
  std::map<std::string, size_t> numberOf;  // by team
  for (const Team& team : world.teams.All()) {
    if (!team.founded) continue;
    numberOf[team.id] = seating.teams.size();
    seating.teams.push_back({team});
  }
  auto seatsOf = [&](const json& team) -> Seating::Seats* {
    auto number = numberOf.find(team);
    return number == numberOf.end() ? nullptr : &seating.teams[number->second];
  };
  for (const json& row : world.database.Rows("SELECT team, COUNT(*) AS people FROM player GROUP BY team"))
    if (Seating::Seats* seats = seatsOf(row["team"])) seats->people = row["people"];
  for (const json& row : world.database.Rows("SELECT * FROM mate")) {
    Seating::Seats* seats = seatsOf(row["team"]);
    if (!seats) continue;
    seats->mates++;
    seating.teamOf[row["player"]] = numberOf[row["team"]];
    if (row["joined"] > world.Now()) seating.stillToCome.insert(row["player"]);
  }
  return seating;
}

// What is settled is written down ahead. So whoever has come stays, even if the team's head later asks for higher levels.
void TeamMates::Invite(Transaction& change) {
  ForgetInvited(change);
  MakeRoom(change);
  Seating seating = ReadSeating(world);
  seating.removed = GetRemoved();
  for (Seating::Seats& seats : seating.teams)
    seats.removed = size_t(std::ranges::count(seating.removed, seats.team.id, [](const auto& each) { return each.first; }));
  for (const Seating::Invitation& each : seating.InviteAll(Now())) {
    if (!each.mate.team.empty()) LetGo(change, each.mate);
    change.Run("INSERT OR REPLACE INTO mate VALUES(?, ?, ?)", each.mate.id, each.team, each.joins);
  }
}

// ---- Who goes

// In each full team one neighbour goes. So no player ever finds a team closed because of computed players.
void TeamMates::MakeRoom(Transaction& change) {
  std::vector<Player> everybody = world.players.Everybody(Now());
  std::map<std::string, size_t> sizes;  // by team
  for (const Player& each : everybody) sizes[each.team]++;
  std::ranges::stable_sort(everybody, std::greater(), &Player::joined);  // the one who came last goes first
  for (const Player& each : everybody) {
    if (!each.computed || each.team.empty() || sizes[each.team] < MOST_TEAM_MEMBERS) continue;
    const bool isInFoundedTeam = world.teams.Find(each.team).founded;
    if (isInFoundedTeam) LetGo(change, each);
    else Remove(change, each);  // otherwise the same player would be worked out to be there again
    sizes[each.team]--;
  }
}

void TeamMates::Remove(Transaction& change, const Player& mate) {
  LetGo(change, mate);
  change.Run("INSERT OR IGNORE INTO removed VALUES(?, ?)", mate.team, mate.id);
}

void TeamMates::LetGo(Transaction& change, const Player& mate) {
  world.teamEvents.OnLeave(change, mate);
  world.chat.Notice(change, mate.team, LEFT, mate.id);
  world.chat.LeaveRoom(change, mate.team, mate.id);
  change.Run("DELETE FROM mate WHERE player = ?", mate.id);
}

}  // namespace home
