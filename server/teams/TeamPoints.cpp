/*
 * Keeps and adds up points in two tables: `score` has a player's own points in a course, `former`
 * those left behind in a team. LeaveBehind moves points from the first to the second and TakeBack
 * moves them back, so that they count in one place at a time. Standing joins both into a ranking
 * and a total, with the points of computed members worked out by Of.
 */
#include "teams/TeamPoints.h"

#include <algorithm>

#include "World.h"
#include "rankings/Places.h"

namespace home {

int TeamStanding::RankOf(const std::string& player) const {
  auto own = std::ranges::find_if(places, [&](const Place& each) { return each.player.id == player; });
  if (own != places.end()) return own->rank;
  return places.empty() ? 0 : places.back().rank;
}

json TeamStanding::ToJson() const {
  json rows = json::array();
  // The names are bound by position, so they must follow the order of the fields in Place.
  // Swapping `points` and `rank` there would still compile.
  for (const auto& [member, points, rank] : places)
    rows.push_back({{"userid", member.id},
                    {"rank", rank},
                    {"score", points},
                    {"username", member.name},
                    {"avatarId", member.avatar},
                    {"frameId", member.frame}});
  return rows;
}

// ---- Questions

int TeamPoints::Of(const Player& member, const Course& course, int64_t time) {
  // With a course from day 10 to 17, a member who joined on day 12 and is asked about on day 20
  // gets the levels of days 12 to 17. For people `time` changes nothing: they have what is written
  // down so far.
  if (member.computed) return Neighbours::Won(member, std::max(course.from, member.joined), std::min(time, course.to));
  const json row = database.One("SELECT score FROM score WHERE player = ? AND event = ?", member.id, course.id);
  return row.is_null() ? 0 : row["score"].get<int>();
}

bool TeamPoints::HasAny(const std::string& player, const Course& course) {
  return database.Has("SELECT score FROM score WHERE player = ? AND event = ? AND score > 0", player, course.id);
}

int TeamPoints::OfFormerMembers(const std::string& team, const Course& course) {
  // A sum over no rows is NULL in SQL, which IFNULL turns into 0. The query always gives one row,
  // so it needs no check for null.
  return database.One("SELECT IFNULL(SUM(score), 0) AS score FROM former WHERE team = ? AND event = ?", team, course.id)["score"];
}

TeamStanding TeamPoints::Standing(const std::string& team, const Course& course, int64_t time) {
  TeamStanding standing;
  standing.total = OfFormerMembers(team, course);
  for (const Player& each : world.teams.Members(team)) {
    const int points = Of(each, course, time);
    standing.places.push_back({each, points});
    standing.total += points;
  }
  std::ranges::stable_sort(standing.places, std::greater(), &TeamStanding::Place::points);

  auto isPerson = [](const TeamStanding::Place& each) { return !each.player.computed; };
  const int64_t people = std::ranges::count_if(standing.places, isPerson);
  // People who have left the team, but still play, count too: their friends keep their places.
  const int64_t gone = database.One(
      "SELECT COUNT(*) AS friends FROM former WHERE team = ? AND event = ? AND player IN (SELECT id FROM player)", team,
      course.id)["friends"];
  const bool hasFriends = people + gone > 1;
  // A person with 5 points stands behind a computed member with 9 when alone, but before that
  // member once a second person plays or has left points here. The partition must be stable to
  // keep both groups sorted by points.
  if (hasFriends) std::ranges::stable_partition(standing.places, isPerson);

  constexpr int PEOPLE = 0, COMPUTED = 1;
  Places places;
  // Where people stand first, points can rise again at the border between the groups, as from 5 to
  // 9. So Next is also told the group.
  for (TeamStanding::Place& each : standing.places)
    each.rank = places.Next(each.points, hasFriends && each.player.computed ? COMPUTED : PEOPLE);
  return standing;
}

// ---- Changes

void TeamPoints::Add(Transaction& change, const std::string& player, const std::string& course, int64_t points) {
  change.Run("INSERT INTO score VALUES(?, ?, ?) ON CONFLICT(player, event) DO UPDATE SET score = score + excluded.score", player,
             course, points);
}

void TeamPoints::LeaveBehind(Transaction& change, const Player& member, const Course& course) {
  // The points must be read before the row is deleted, and `member.team` must still be the old
  // team. Without the deletion, they would count in the next team as well.
  AddFormer(change, member.team, course.id, member.id, Of(member, course, Now()));
  change.Run("DELETE FROM score WHERE player = ? AND event = ?", member.id, course.id);
}

void TeamPoints::TakeBack(Transaction& change, const std::string& player, const std::string& team, const Course& course) {
  // The old row replaces one in `score` and isn't added to it, so take points back before new ones
  // are added for this course. The copy must come before the deletion.
  change.Run("INSERT OR REPLACE INTO score SELECT player, event, score FROM former WHERE team = ? AND event = ? AND player = ?",
             team, course.id, player);
  change.Run("DELETE FROM former WHERE team = ? AND event = ? AND player = ?", team, course.id, player);
}

void TeamPoints::AddFormer(Transaction& change, const std::string& team, const std::string& course, const std::string& player,
                           int64_t points) {
  // Without points no row is written, so such a player isn't counted among the friends who have
  // left in Standing.
  if (points <= 0) return;
  change.Run("INSERT INTO former VALUES(?, ?, ?, ?) ON CONFLICT(team, event, player) DO UPDATE SET score = score + excluded.score",
             team, course, player, points);
}

void TeamPoints::Forget(Transaction& change, const std::string& player) {
  // Points move to the row with the empty player: 12 there and 5 of this player make 17, and the
  // team's total stays the same. SQLite needs the WHERE in the SELECT to read ON CONFLICT
  // correctly after it.
  change.Run("INSERT INTO former SELECT team, event, '', score FROM former WHERE player = ? "
             "ON CONFLICT(team, event, player) DO UPDATE SET score = score + excluded.score",
             player);
  change.Run("DELETE FROM former WHERE player = ?", player);
}

}  // namespace home
