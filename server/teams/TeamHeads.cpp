#include "teams/TeamHeads.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "Dates.h"
#include "database/Database.h"
#include "teams/Team.h"

namespace home {

// A player in a founded team. "Last month" is the one before the present one.
struct TeamMember {
  std::string id;
  bool isHead = false;
  int64_t joined = 0;
  bool hasJoinedSince = false;      // after last month
  bool hasPlayedLastMonth = false;
  bool hasPlayedLately = false;  // last month or since
};

static std::map<std::string, std::vector<TeamMember>> ReadMembers(Database& database, const std::string& lastMonth) {
  constexpr const char* MEMBERS = "SELECT id, team, role, joined, "
                                  "EXISTS(SELECT 1 FROM season WHERE season.player = player.id AND month = ?1) AS playedLastMonth, "
                                  "EXISTS(SELECT 1 FROM season WHERE season.player = player.id AND month >= ?1) AS playedLately "
                                  "FROM player WHERE team IN (SELECT id FROM team) ORDER BY rowid";
  std::map<std::string, std::vector<TeamMember>> members;  // by team
  for (const json& row : database.Rows(MEMBERS, lastMonth)) {
    TeamMember member;
    member.id = row["id"];
    member.isHead = row["role"] == Team::Head;
    member.joined = row["joined"];
    member.hasJoinedSince = MonthOf(member.joined) > lastMonth;
    member.hasPlayedLastMonth = row["playedLastMonth"] != 0;
    member.hasPlayedLately = row["playedLately"] != 0;
    members[row["team"]].push_back(member);
  }
  return members;
}

// A head stops being the head after being away since before last month, if a teammate was there last month. Without the
// second rule, a clock that is ahead for an evening would take all teams away. And the teammate must have been in the team
// by then: a newcomer takes the team from nobody who is away for a summer.
static bool MustHandOn(const TeamMember& head, const std::vector<TeamMember>& team) {
  auto mayFollow = [](const TeamMember& each) { return each.hasPlayedLastMonth && !each.hasJoinedSince; };
  return !head.hasPlayedLately && std::ranges::any_of(team, mayFollow);
}

// The head is who leads already; else a player who was in the team last month, and among them one who has played since; else
// the one who came first.
static const TeamMember& BestHead(const std::vector<TeamMember>& team) {
  auto rank = [](const TeamMember& each) {  // the lowest wins
    return std::tuple(!each.isHead, each.hasJoinedSince, !each.hasPlayedLately, each.joined);
  };
  return *std::ranges::min_element(team, {}, rank);
}

void ChooseHeads(Database& database, Transaction& change, int64_t now) {
  auto setRole = [&](const TeamMember& member, Team::eRole role) {
    change.Run("UPDATE player SET role = ? WHERE id = ?", role, member.id);
  };
  for (auto& [id, team] : ReadMembers(database, MonthOf(now, -1))) {
    for (TeamMember& each : team) {
      if (!each.isHead || !MustHandOn(each, team)) continue;
      each.isHead = false;
      setRole(each, Team::Member);
    }
    const TeamMember& head = BestHead(team);
    if (!head.isHead) setRole(head, Team::Head);
  }
}

}  // namespace home
