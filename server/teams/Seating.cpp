#include "teams/Seating.h"

#include <algorithm>

#include "Dates.h"
#include "online/api/TeamSize.h"
#include "rankings/Neighbours.h"

namespace home {

// ---- Who may come

FreeNeighbours::FreeNeighbours(std::vector<Player> everybody) : all(std::move(everybody)) {
  std::erase_if(all, [](const Player& each) { return !each.computed || !Neighbours::IsForFoundedTeams(each); });
}

const Player& FreeNeighbours::At(size_t team, size_t place) const {
  constexpr size_t STEP = 37;  // a prime number that doesn't divide their number. So each of them has a place in each team's order
  return all[(team * Seating::MOST_MATES + place) * STEP % all.size()];
}

int64_t Seating::JoinsAfter(size_t place) {
  constexpr int64_t FIRST[FIRST_MATES] = {120, 300, 900, 3600};
  return place < FIRST_MATES ? FIRST[place] : int64_t(place - FIRST_MATES + 1) * DAY;
}

// ---- Who is invited

std::vector<Seating::Invitation> Seating::InviteAll(int64_t now) {
  std::vector<Invitation> invitations;
  // Teams in which somebody plays choose first, and each gets its first member before any gets its second one.
  for (bool isPlayed : {true, false})
    for (size_t place = 0; place < MOST_MATES; place++)
      for (size_t i = 0; i < teams.size(); i++) {
        const Seats& seats = teams[i];
        const bool isTurn = seats.Taken() == place && (seats.people > 0) == isPlayed;
        const bool hasRoom = seats.Taken() + seats.people < MOST_TEAM_MEMBERS - 1;  // one place stays free for a player
        const bool isOpen = seats.team.type == Team::Public || seats.people == 1;
        if (isTurn && hasRoom && isOpen) InviteOne(i, now, invitations);
      }
  return invitations;
}

void Seating::InviteOne(size_t team, int64_t now, std::vector<Invitation>& invitations) {
  constexpr int64_t PAUSE = 600;  // seconds between two who are late
  Seats& seats = teams[team];
  int64_t joins = std::min(seats.team.created, now) + JoinsAfter(seats.Taken());
  const bool isLate = joins < now;
  if (isLate) joins = std::max(seats.nextLate, now);

  const Player* mate = FindMate(team, joins);
  if (!mate) return;
  if (isLate) seats.nextLate = joins + PAUSE;
  auto former = teamOf.find(mate->id);
  if (former != teamOf.end()) teams[former->second].mates--;
  seats.mates++;
  teamOf[mate->id] = team;
  stillToCome.insert(mate->id);
  invitations.push_back({*mate, seats.team.id, joins});
}

// How many neighbours are in the team that this one would have to leave; 0 if there is none. A team in which nobody plays
// counts as the fullest of all, since nobody there would miss a neighbour.
size_t Seating::MatesWith(const Player& neighbour) const {
  auto team = teamOf.find(neighbour.id);
  if (team == teamOf.end()) return 0;
  const Seats& seats = teams[team->second];
  return seats.people > 0 ? seats.mates : MOST_TEAM_MEMBERS;
}

// Gives one who is in no team yet. If there is none, a team in which somebody plays gets one from another team: for its
// first members from the fullest team, and later only from a team in which nobody plays. Null if nobody can come.
const Player* Seating::FindMate(size_t team, int64_t joins) const {
  const Seats& seats = teams[team];
  // Only a team with more neighbours than this gives one away.
  size_t enough = seats.mates < FIRST_MATES ? std::max<size_t>(seats.mates + 1, 2) : MOST_MATES;

  const Player* elsewhere = nullptr;
  for (size_t i = 0; i < free.Count(); i++) {
    const Player& each = free.At(team, seats.Taken() + i);
    const size_t matesThere = MatesWith(each);
    const bool isFree = matesThere == 0;
    if (!isFree && (matesThere <= enough || stillToCome.contains(each.id))) continue;
    const int level = levelAt(each, joins);
    const bool isGoodEnough = level >= seats.team.requiredLevel && Neighbours::LeagueOf(level) >= seats.team.requiredLeague;
    if (!isGoodEnough || removed.contains({seats.team.id, each.id})) continue;
    if (isFree) return &each;
    enough = matesThere;
    elsewhere = &each;
  }
  return seats.people > 0 ? elsewhere : nullptr;
}

}  // namespace home
