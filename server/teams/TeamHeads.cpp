#include "teams/TeamHeads.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "World.h"
#include "chat/Talk.h"

namespace home {

// A player in a founded team. "Last month" is the one before the present one.
struct TeamMember {
  std::string id;
  bool isHead = false;
  int64_t joined = 0;
  bool hasJoinedSince = false;      // after last month
  bool hasPlayedLastMonth = false;
  bool hasPlayedLately = false;  // last month or since
  bool isAway = false;           // has played neither in the last three whole months nor since
};

static std::map<std::string, std::vector<TeamMember>> ReadMembers(World& world) {
  constexpr const char* MEMBERS =
      "SELECT id, team, role, joined, IFNULL((SELECT MAX(month) FROM season WHERE season.player = player.id), '') AS lastPlayed, "
      "EXISTS(SELECT 1 FROM season WHERE season.player = player.id AND month = ?) AS playedLastMonth "
      "FROM player WHERE team IN (SELECT id FROM team) ORDER BY rowid";
  constexpr int LONGEST_ABSENCE = 3;  // whole months
  const std::string lastMonth = MonthOf(world.Now(), -1), awaySince = MonthOf(world.Now(), -LONGEST_ABSENCE);
  std::map<std::string, std::vector<TeamMember>> members;  // by team
  for (const json& row : world.database.Rows(MEMBERS, lastMonth)) {
    TeamMember member;
    member.id = row["id"];
    member.isHead = row["role"] == Team::Head;
    member.joined = row["joined"];
    member.hasJoinedSince = MonthOf(member.joined) > lastMonth;
    member.hasPlayedLastMonth = row["playedLastMonth"] != 0;
    member.hasPlayedLately = row["lastPlayed"] >= lastMonth;
    member.isAway = row["lastPlayed"] < awaySince;
    members[row["team"]].push_back(member);
  }
  return members;
}

// A head who is away hands on only if a teammate was there last month. Otherwise, a clock that is ahead for an evening would
// take all teams away. And the teammate must have been in the team by then: a newcomer takes the team from nobody.
static bool MustHandOn(const TeamMember& head, const std::vector<TeamMember>& team) {
  auto mayFollow = [](const TeamMember& each) { return each.hasPlayedLastMonth && !each.hasJoinedSince; };
  return head.isAway && std::ranges::any_of(team, mayFollow);
}

// The head is who leads already; else a player who was in the team last month, and among them one who has played since; else
// the one who came first.
static const TeamMember& BestHead(const std::vector<TeamMember>& team) {
  auto rank = [](const TeamMember& each) {  // the lowest wins
    return std::tuple(!each.isHead, each.hasJoinedSince, !each.hasPlayedLately, each.joined);
  };
  return *std::ranges::min_element(team, {}, rank);
}

// It comes as an ordinary message, so that games from before 2 January 2027 show it, too.
static void TellWhoLeads(World& world, Transaction& change, const std::string& team, const std::string& head) {
  const json& talk = world.content.Read("chat.json");
  const auto line = talk.find("captain");
  if (line != talk.end()) world.chat.SayAsSupport(change, team, ToBody(*line, world.players.NameOf(head)), world.Now());
}

void ChooseHeads(World& world, Transaction& change) {
  auto setRole = [&](const TeamMember& member, Team::eRole role) {
    change.Run("UPDATE player SET role = ? WHERE id = ?", role, member.id);
  };
  for (auto& [id, team] : ReadMembers(world)) {
    bool isHandedOn = false;
    for (TeamMember& each : team) {
      if (!each.isHead || !MustHandOn(each, team)) continue;
      each.isHead = false;
      isHandedOn = true;
      setRole(each, Team::Member);
    }
    const TeamMember& head = BestHead(team);
    if (!head.isHead) setRole(head, Team::Head);
    if (isHandedOn) TellWhoLeads(world, change, id, head.id);
  }
}

}  // namespace home
