/*
 * Weighs a team's total of points against the finish scores of a course's levels, to show the
 * chest that is being filled and to give gifts for the full ones. OnEnter and OnLeave write into
 * the table arrival what the team had when a player came, and GiveGifts leaves out the chests that
 * were full by then. Fetching gifts, PayLast and leaving a team all end in GiveGifts. AddToLast
 * sends levels that are reported late to the course noted in the table ran.
 */
#include "teams/TeamChest.h"

#include "World.h"
#include "gifts/Goods.h"

namespace home {

static constexpr eTeamEvent CHEST = eTeamEvent::Chest;

TeamChest::TeamChest(World& world) : Part(world) {
  world.calls.Add("GET", "/api/team/chestInfo", this, &TeamChest::GetChest);
  world.calls.Add("GET", "/api/team/chestGift", this, &TeamChest::GetChestGift);
}

// The chest that is on now, for a player who is in a team. Refuses all other calls.
static const Course& Current(const Courses& courses, const std::string& team) {
  if (team.empty()) throw Refusal{NotThere, "in no team"};
  const Course* course = courses.Current(CHEST);
  if (!course) throw Refusal{NotThere, "no such event"};
  return *course;
}

// ---- What games show

json TeamChest::GetChest(Transaction& change, Call& call) { return Show(change, call.player); }

json TeamChest::Show(Transaction& change, const std::string& player) {
  const std::string team = world.teams.Of(player);
  const Courses courses(world, change);
  const Course& course = Current(courses, team);
  const TeamStanding standing = world.teamPoints.Standing(team, course, Now());
  Row level;  // of the chest that is being filled. When all are full, it stays the last one
  // Finish scores count from the start of the course and must rise from row to row. With 100, 250
  // and 450, a total of 250 has filled two chests, so the third is shown with 250 of 450.
  for (const Row& row : course.levels) {
    level = row;
    if (standing.total < ToNumber(level["finishScore"])) break;
  }
  const json chest = {{"level", level["chestLevel"]},
                      {"score", standing.total},
                      {"maxScore", ToNumber(level["finishScore"])},
                      {"endTime", course.to},
                      {"serverTime", Now()}};
  return {{"lbname", "chest_ranking"}, {"data", {{"topRankings", standing.ToJson()}, {"chestInfo", chest}}}};
}

json TeamChest::GetChestGift(Transaction& change, Call& call) {
  const std::string team = world.teams.Of(call.player);
  const Courses courses(world, change);
  return {{"giftIds", GiveGifts(change, call.player, Current(courses, team))}};
}

// ---- Gifts

// So many points the team had when the player first came. Later arrivals in the same course change nothing.
void TeamChest::NoteArrival(Transaction& change, const std::string& player, const std::string& team, const Course& course,
                            int total) {
  change.Run("INSERT OR IGNORE INTO arrival VALUES(?, ?, ?, ?)", player, team, course.id, total);
}

void TeamChest::OnEnter(Transaction& change, const Courses& courses, const std::string& player, const std::string& team) {
  const std::vector<Course> rounds = courses.Open(CHEST);
  if (rounds.empty()) return;
  const Course& course = rounds.back();
  NoteArrival(change, player, team, course, world.teamPoints.Standing(team, course, Now()).total);
}

void TeamChest::OnLeave(Transaction& change, const Courses& courses, const std::string& player, const std::string& team) {
  const std::vector<Course> rounds = courses.Open(CHEST);
  // Somebody who was there from the start has no row yet, and this 0 keeps the claim to all
  // chests: the total that OnEnter notes on a return is then ignored. Somebody who came at 120
  // already has a row, and keeps the 120.
  if (!rounds.empty()) NoteArrival(change, player, team, rounds.back(), 0);
}

json TeamChest::GiveGifts(Transaction& change, const std::string& player, const Course& course) {
  json ids = json::array();
  const json own = database.One("SELECT team, joined FROM player WHERE id = ?", player);
  // Nothing is due to somebody who joined after the course had ended, or who has no points in it.
  if (own["joined"] > course.to || !world.teamPoints.HasAny(player, course)) return ids;

  const Team team = world.teams.Find(own["team"]);
  // For a course that is over, the standing is asked for its end and not for now, however late the
  // gifts are fetched.
  const TeamStanding standing = world.teamPoints.Standing(team.id, course, std::min(Now(), course.to));
  const int rank = standing.RankOf(player);
  // Chests that were full when the player came are the others' alone.
  const json arrival = database.One("SELECT total FROM arrival WHERE player = ? AND team = ? AND event = ?", player, team.id,
                                    course.id);
  // No row means that the player was there before the course and has not left since, so all full
  // chests count.
  const int pointsBefore = arrival.is_null() ? 0 : arrival["total"].get<int>();

  for (const Row& level : course.levels) {
    const int full = ToNumber(level.at("finishScore"));
    if (standing.total < full) break;
    // With chests at 100, 250 and 450, a total of 300 and an arrival at 120, the first is passed
    // over, the second is given, and the third ends the loop.
    if (pointsBefore >= full) continue;
    const Row reward = course.Reward(level.at("chestLevel"), rank);
    if (reward.empty()) continue;  // the table has nothing for this chest
    // The same for a chest each time this runs, as it does whenever a game asks. Give and Waiting
    // both go by it.
    const std::string cause = course.id + "-" + level.at("chestLevel");
    world.gifts.Give(change, player,
                     {cause, Gift::Mail, GoodsOf(reward), {{"sender", team.name}, {"teamIcon", std::to_string(team.icon)}}});
    // Asked for apart from giving, so a gift from an earlier run that still waits is listed again.
    const std::string id = world.gifts.Waiting(player, cause);
    if (!id.empty()) ids.push_back(id);
  }
  return ids;
}

void TeamChest::PayLast(Transaction& change, const Courses& courses, const std::string& player) {
  // GiveGifts reads the team from the player's row, so there has to be one.
  if (world.teams.Of(player).empty()) return;
  const std::optional<Course> last = courses.LastOf(player, CHEST);
  if (last) GiveGifts(change, player, *last);
}

// ---- Levels that are reported late

bool TeamChest::AddToLast(Transaction& change, const Courses& courses, const std::string& player, int64_t levels) {
  // Must be read before the next statement overwrites ran. It finds the course noted at the last
  // call, if it ended less than a day ago and the player was in the present team by its end.
  const json last = database.One(
      "SELECT course.id, ends, team FROM ran JOIN course ON course.id = event JOIN player ON player.id = player "
      "WHERE player = ? AND joined <= ends AND ends < ? AND ends > ?",
      player, Now(), Now() - DAY);
  const Course* running = courses.Current(CHEST);
  // Runs at each call, even without levels, to keep the note up to date. An empty id stands for no
  // running chest. Once it has replaced an ended course, later calls no longer find that one.
  change.Run("INSERT INTO ran VALUES(?, ?) ON CONFLICT(player) DO UPDATE SET event = excluded.event WHERE event <> excluded.event",
             player, running ? running->id : "");
  if (last.is_null() || levels <= 0) return false;
  // Once a prize has been paid, more points could change a standing that somebody was already paid
  // by.
  if (world.gifts.HasPaid(last["team"], last["id"], last["ends"])) return false;
  world.teamPoints.Add(change, player, last["id"], levels);
  return true;
}

}  // namespace home
