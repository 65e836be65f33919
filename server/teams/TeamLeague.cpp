/*
 * Works out the teams' leagues and places from their points: no league is written down here.
 * ContestantsOf replays the rounds in order. BeginRound first moves each team up or leaves it
 * where it is, then the round's points are added, and the teams come back sorted by their score in
 * the last round. GetRanking shows that list to games, and PayLast reads the player's place from
 * it. So a change to the points or the level table of an early round can change the leagues of
 * later ones.
 */
#include "teams/TeamLeague.h"

#include <algorithm>

#include "World.h"
#include "gifts/Goods.h"
#include "rankings/Places.h"

namespace home {

static constexpr eTeamEvent LEAGUE = eTeamEvent::League;

// GetRanking answers this address for the chest's ranking too, and hands that one on to teamChest.
TeamLeague::TeamLeague(World& world) : Part(world) { world.calls.Add("GET", "/event/leaderboard", this, &TeamLeague::GetRanking); }

// ---- Who is in which league

// The team goes on in the same league, or in the next one if it has reached enough points in the round before.
void TeamLeague::BeginRound(Contestant& contestant, const Course& round) {
  // Score and finish are still those of the round before, so this must run before both are set
  // anew. With a finish of 500, a team with 500 points goes up and one with 499 stays. Before the
  // first round the finish is 0, and nobody goes up.
  const bool hasFinished = contestant.finish > 0 && contestant.score >= contestant.finish;
  const bool isInHighest = contestant.nextLeague.empty();
  if (hasFinished && !isInHighest) contestant.league = contestant.nextLeague;
  // The score starts with what former members left behind in this round. ContestantsOf adds the
  // present members' points.
  contestant.score = world.teamPoints.OfFormerMembers(contestant.team.id, round);
  for (Row row : round.levels) {
    // A team without a league takes the first row, so the league in which teams begin must stand
    // first in the table.
    const bool isFirstRound = contestant.league.empty();
    if (!isFirstRound && !IsSame(row["chestLevel"], contestant.league)) continue;
    contestant.league = row["chestLevel"];
    contestant.nextLeague = row["chestNextLevel"];
    contestant.finish = ToNumber(row["finishScore"]);
    return;
  }
}

// Goes through all rounds so far, since a team's league depends on the rounds before.
std::vector<TeamLeague::Contestant> TeamLeague::ContestantsOf(const Courses& courses, const Course& last) {
  // A round that is over counts up to its end, a running one up to now.
  const int64_t time = std::min(Now(), last.to);
  std::map<std::string, Contestant> contestants;  // by team
  for (const Team& team : world.teams.All()) contestants[team.id].team = team;
  const std::vector<Player> players = world.players.Everybody(time);
  for (const Course& round : courses.RoundsUpTo(last)) {
    for (auto& [id, contestant] : contestants) BeginRound(contestant, round);
    // Players are read once, so their points in each round count for the team they have at `time`.
    // BeginRound overwrites the score each time, which leaves that of the last round alone after
    // the loop.
    for (const Player& each : players) {
      auto found = contestants.find(each.team);
      if (found != contestants.end()) found->second.score += world.teamPoints.Of(each, round, std::min(time, round.to));
    }
  }
  std::vector<Contestant> sorted;
  for (const auto& [id, contestant] : contestants) sorted.push_back(contestant);
  // Stable, so teams with equal scores stay in the order of their ids.
  std::ranges::stable_sort(sorted, std::greater(), &Contestant::score);
  return sorted;
}

// ---- Rankings

json TeamLeague::TeamsInLeague(const std::vector<Contestant>& all, const std::string& league) const {
  json rows = json::array();
  Places places;
  for (const Contestant& each : all) {
    if (each.league != league) continue;
    rows.push_back({{"teamid", each.team.id},
                    {"rank", places.Next(each.score)},
                    {"name", each.team.name},
                    {"icon", each.team.icon},
                    {"type", each.team.type},
                    {"score", each.score},
                    {"up", each.score >= each.finish ? 1 : 0}});
  }
  return rows;
}

// Games ask here for three rankings: of the members of a team by their points for the chest or for the league, and of the
// teams in a league.
json TeamLeague::GetRanking(Transaction& change, Call& call) {
  const std::string board = call.Asked("lbname");
  if (board == "chest_ranking") return world.teamChest.Show(change, call.player);

  const std::string team = world.teams.Of(call.player);
  if (team.empty() || !board.starts_with("chestleague_")) throw Refusal{NotThere, "in no team"};
  const Courses courses(world, change);
  const Course* round = courses.Current(LEAGUE);
  if (!round) throw Refusal{NotThere, "no such event"};

  const std::vector<Contestant> all = ContestantsOf(courses, *round);
  const Contestant& own = *std::ranges::find_if(all, [&](const Contestant& each) { return each.team.id == team; });
  // `endTime` is the end of the whole event in the calendar, `endRoundTime` that of this round.
  const json info = {{"level", own.league},       {"score", own.score},
                     {"maxScore", own.finish},    {"endTime", world.calendar.Find(NameInCalendar(LEAGUE), Now()).to},
                     {"endRoundTime", round->to}, {"round", round->round},
                     {"serverTime", Now()}};
  const json rows = board == "chestleague_myteam" ? world.teamPoints.Standing(team, *round, Now()).ToJson()
                                                  : TeamsInLeague(all, own.league);
  return {{"data", {{"topRankings", rows}, {"info", info}}}};
}

// ---- Prizes

void TeamLeague::PayLast(Transaction& change, const Courses& courses, const std::string& player) {
  const std::string team = world.teams.Of(player);
  if (team.empty()) return;
  const std::optional<Course> last = courses.LastOf(player, LEAGUE);
  // The gift below is given under the course's id, and the same id is asked for here, so that a
  // second call pays nothing.
  if (!last || world.gifts.Had(player, last->id)) return;

  std::string league;
  int place = 0;
  // The list mixes all leagues, so each league counts its own places. If a silver team has 90
  // points and two bronze teams have 80 and 70, the last one's place comes from the bronze
  // counter, which has seen only the 80 before it. The loop stops at the player's team, with
  // `league` and `place` set to its values.
  std::map<std::string, Places> places;  // by league
  for (const Contestant& each : ContestantsOf(courses, *last)) {
    league = each.league;
    place = places[league].Next(each.score);
    if (each.team.id == team) break;
  }
  const Row reward = last->Reward(league, place);
  if (reward.empty()) return;
  world.gifts.Give(change, player,
                   {last->id, Gift::League, GoodsOf(reward), {{"rank", std::to_string(place)}, {"sender", "Rollix"}}});
}

}  // namespace home
