/*
 * Keeps the rows of people who play, and lists them together with the computed neighbours for the
 * rankings. A posted score goes through PostScore to SaveScore, which works out how many levels
 * are new, has ProgressLimits count them, gives the result to the team's event, and then updates
 * the best, current and monthly scores. The best level never falls here, while the current and
 * monthly ones follow what the game posts. HandOnBest carries a best level over to another player
 * and must run before Forget deletes the old one's rows.
 */
#include "rankings/Players.h"

#include <algorithm>

#include "World.h"

namespace home {

Players::Players(World& world) : Part(world) { world.calls.Add("POST", "/api/leaderboards/postScore", this, &Players::PostScore); }

std::string Players::Add(Transaction& change) {
  const std::string player = world.NewId();
  change.Run("INSERT INTO player(id, country) VALUES(?, ?)", player, world.options.country);
  return player;
}

// ---- Who there is

std::vector<Player> Players::Everybody(int64_t time) {
  std::vector<Player> players = world.neighbours.All(time);
  const bool isThisMonth = time >= MonthStart(Now());
  // The current month reads the live scores. The week stands in the join's condition, not in
  // WHERE, so that people who helped nobody stay in the list with 0. For an earlier time, SQLite
  // takes the season columns from the row with MAX(month): somebody without a row for that month
  // keeps the last one before it. Name, team and league are today's in either case.
  const std::vector<json> rows = isThisMonth ? database.Rows("SELECT player.*, IFNULL(times, 0) AS helps FROM player "
                                                             "LEFT JOIN helped ON player = id AND week = ? WHERE username <> ''",
                                                             WeekOf(time))
                                             : database.Rows("SELECT player.*, stars AS totalStar, levels AS levelMax, MAX(month) "
                                                             "FROM player JOIN season ON player = id "
                                                             "WHERE username <> '' AND month <= ? GROUP BY id",
                                                             MonthOf(time));
  // Rows of earlier months have no column "helps", so their help is 0. Nothing is sorted here:
  // people simply follow the neighbours.
  for (const json& row : rows)
    players.push_back({.id = row["id"],
                       .name = row["username"],
                       .country = row["country"],
                       .team = row["team"],
                       .avatar = row["avatarId"],
                       .frame = row["frameId"],
                       .stars = row["totalStar"],
                       .level = row["levelMax"],
                       .league = row["league"],
                       .help = row.value("helps", 0),
                       .joined = row["joined"],
                       .leads = row["role"] == Team::Head && row["team"] != ""});
  return players;
}

// Neighbours have no row in the database, so their name is computed. IsOne must be asked before
// NumberOf, which asserts it. Any other id without a row, such as that of a deleted player, gets
// the server's name.
std::string Players::NameOf(const std::string& player) {
  const json row = database.One("SELECT username FROM player WHERE id = ?", player);
  if (!row.is_null()) return row["username"];
  return Neighbours::IsOne(player) ? world.neighbours.Get(Neighbours::NumberOf(player)).name : "Rollix";
}

int Players::AvatarOf(const std::string& player) {
  const json row = database.One("SELECT avatarId FROM player WHERE id = ?", player);
  if (!row.is_null()) return row["avatarId"];
  return Neighbours::IsOne(player) ? world.neighbours.Get(Neighbours::NumberOf(player)).avatar : 0;
}

// ---- Scores

int Players::BestLevel(const std::string& player) {
  // A player from before this rule has no row in `best`.
  return database.One("SELECT MAX(IFNULL((SELECT level FROM best WHERE player = id), levelMax), "
                      "IFNULL((SELECT MAX(levels) FROM season WHERE player = id), 0)) AS level FROM player WHERE id = ?",
                      player)["level"];
}

// The level that HandOnBest has stored for this player; 0 if nothing was handed on.
int Players::BroughtLevel(const std::string& player) {
  const json row = database.One("SELECT level FROM brought WHERE player = ?", player);
  return row.is_null() ? 0 : row["level"].get<int>();
}

void Players::HandOnBest(Transaction& change, const std::string& from, const std::string& to) {
  // The row is replaced, so the new value must include what either player was brought earlier. If
  // `from` has a best of 120 and was brought 150, and `to` was brought 90, then `to` gets 150.
  change.Run("INSERT OR REPLACE INTO brought VALUES(?, ?)", to, std::max({BestLevel(from), BroughtLevel(from), BroughtLevel(to)}));
}

void Players::CountHelp(Transaction& change, const std::string& helper) {
  change.Run("UPDATE player SET helpScore = helpScore + 1 WHERE id = ?", helper);
  // The first help of a week makes a row with 1, and later ones add to it. Everybody reads this
  // count, so it starts again each week without being reset.
  change.Run("INSERT INTO helped VALUES(?, ?, 1) ON CONFLICT(player, week) DO UPDATE SET times = times + 1", helper, WeekOf(Now()));
}

void Players::SaveScore(Transaction& change, const Call& call, int totalStar, int levelMax, const json& infos) {
  const std::string& player = call.player;
  const std::string team = world.teams.Of(player);
  const int brought = BroughtLevel(player);
  int before = BestLevel(player);
  // Levels that were handed on have been won already and must not bring points again. With a best
  // of 40 and 100 brought, a post of 103 counts 3 levels, not 63.
  if (levelMax >= brought) before = std::max(before, brought);
  const bool isNew = before == 0;  // the player's levels were won before this server knew of them
  const int64_t won = world.limits.CountLevels(change, call.Person(), isNew ? 0 : levelMax - before);
  if (!team.empty()) world.teamEvents.AddPoints(change, player, won, infos);

  // The team hears of every tenth level. But invented levels, which don't count, would push the team's talk out of its room.
  const int tenth = levelMax / 10 * 10;
  // For example, from 38 to 43 the tenth level is 40, and it is told if at least 2 of the 5 levels
  // count. From 40 to 43 nothing is told, as 40 isn't above the level before. A jump from 38 to 61
  // tells of 60 alone.
  const bool isReached = tenth > before && before + won >= tenth;
  if (isReached && !isNew) world.chat.Notice(change, team, REACHED_LEVEL, player, tenth);

  // A game may post a lower level than before. The best stays, so winning the same levels once
  // more brings no new ones. The WHERE in this and the next two statements spares a write when
  // nothing has changed.
  change.Run("INSERT INTO best VALUES(?, ?) ON CONFLICT(player) DO UPDATE SET level = excluded.level WHERE level <> excluded.level",
             player, std::max(before, levelMax));
  change.Run("UPDATE player SET totalStar = ?1, levelMax = ?2 WHERE id = ?3 AND (totalStar, levelMax) <> (?1, ?2)", totalStar,
             levelMax, player);
  // One row for each player and month, overwritten by each post, so that a past month keeps its
  // last state for Everybody.
  change.Run("INSERT INTO season VALUES(?, ?, ?, ?) ON CONFLICT(player, month) DO UPDATE SET stars = excluded.stars, "
             "levels = excluded.levels WHERE (stars, levels) <> (excluded.stars, excluded.levels)",
             player, MonthOf(Now()), totalStar, levelMax);
}

json Players::PostScore(Transaction& change, Call& call) {
  world.cloudCopies.CheckHash(call);
  const int stars = int(call.Number("totalStar", 0, ProgressLimits::MOST_STARS)),
            level = int(call.Number("levelMax", 0, Team::HIGHEST_LEVEL));
  SaveScore(change, call, stars, level, call.body["infos"]);
  return world.profiles.News(call.player);
}

// ---- The end

void Players::Forget(Transaction& change, const std::string& player) {
  // Leaving comes first, while the player's row with its team still exists. The list below deletes
  // that row last.
  world.teams.Leave(change, player);
  for (const char* sql :
       {"DELETE FROM gift WHERE player = ?", "DELETE FROM score WHERE player = ?", "DELETE FROM arrival WHERE player = ?",
        "DELETE FROM ran WHERE player = ?", "DELETE FROM helped WHERE player = ?", "DELETE FROM expelled WHERE player = ?",
        "DELETE FROM season WHERE player = ?", "DELETE FROM best WHERE player = ?", "DELETE FROM brought WHERE player = ?",
        "DELETE FROM heard WHERE player = ?", "DELETE FROM player WHERE id = ?"})
    change.Run(sql, player);
  world.teamPoints.Forget(change, player);
  // A game may still play as this one, if somebody has deleted all data there.
  change.Run("INSERT INTO player(id, country) SELECT ?1, ?2 WHERE EXISTS (SELECT id FROM account WHERE player = ?1)", player,
             world.options.country);
  // The name is free now. Without this call, PlayerNames would go on finding it among the names it
  // has already read.
  world.playerNames.OnChanged(change);
}

}  // namespace home
