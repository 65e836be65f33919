/*
 * Keeps one person's deeds, wins, payments and messages within bounds by counting them. Daily
 * counts, won levels and payments are rows in the database, written through the caller's
 * transaction, while the pace of messages is held in memory. Most bounds grow with
 * `world.options.people`, and some are lifted for a developer. Wins and messages are measured as
 * time: each uses up a piece of it, and unused time is saved up to a limit.
 */
#include "Limits.h"

#include <algorithm>

#include "World.h"

namespace home {

// ---- So many a day

static constexpr int64_t MOST_A_DAY = 20;

int64_t Limits::TimesToday(const std::string& person, const std::string& deed) {
  json row = database.One("SELECT times FROM deed WHERE person = ? AND deed = ? AND day = ?", person, deed, Now() / DAY);
  return row.is_null() ? 0 : row["times"].get<int64_t>();
}

bool Limits::IsUsedUp(const std::string& person, const char* deed) {
  // With three people, the 60th deed still passes, since 59 are counted before it, and the 61st
  // doesn't.
  return TimesToday(person, deed) >= MOST_A_DAY * world.options.people && !world.options.developer;
}

bool Limits::Count(Transaction& change, const std::string& person, const char* deed) {
  if (IsUsedUp(person, deed)) return false;
  CountOne(change, person, deed);
  return true;
}

void Limits::CountOne(Transaction& change, const std::string& person, const std::string& deed) {
  change.Run("INSERT OR REPLACE INTO deed VALUES(?, ?, ?, ?)", person, deed, Now() / DAY, TimesToday(person, deed) + 1);
}

void Limits::TakeBack(Transaction& change, const std::string& person, const char* deed) {
  change.Run("UPDATE deed SET times = times - 1 WHERE person = ? AND deed = ? AND times > 0", person, deed);
}

// The account is part of the deed, so each account has its own count, and one delete by deed
// clears it for every person.
static std::string WrongWord(const std::string& account) { return "wrong word " + account; }

bool Limits::MayTryWord(const std::string& person, const std::string& account) {
  // Neither the number of people nor a developer's server raises this bound.
  return TimesToday(person, WrongWord(account)) < MOST_A_DAY;
}

void Limits::CountWrongWord(Transaction& change, const std::string& person, const std::string& account) {
  CountOne(change, person, WrongWord(account));
}

void Limits::ForgetWrongWords(Transaction& change, const std::string& account) {
  change.Run("DELETE FROM deed WHERE deed = ?", WrongWord(account));
}

bool Limits::MayHaveNames(int64_t names) const {
  constexpr int64_t MOST = 50;
  return names <= MOST * world.options.people || world.options.developer;
}

// ---- What only his game can know

// A family at one computer wins as many on a rainy day, and so does who was without a network for two weeks.
int64_t Limits::CountLevels(Transaction& change, const std::string& person, int64_t levels) {
  // At least one second, since more than 20 people would otherwise give 0, by which the code below
  // divides.
  const int64_t LEVEL_TIME = std::max(1, 20 / world.options.people), MOST = 300 * world.options.people;
  constexpr int64_t FIRST = 5;  // who is new may have won
  json row = database.One("SELECT until, day, levels FROM won WHERE person = ?", person);
  int64_t today = Now() / DAY, before = 0;
  int64_t since = levels > 0 ? 0 : Now() - FIRST * LEVEL_TIME;  // who has won some and has no row is older than this rule
  if (!row.is_null()) since = row["until"];
  if (!row.is_null() && row["day"] == today) before = row["levels"];
  // The lower end limits what can be saved up: for one person 300 * 20 = 6000 seconds.
  since = std::clamp(since, Now() - MOST * LEVEL_TIME, Now());  // the clock may have been ahead
  // If `since` lies 100 seconds back, at most 5 levels count for one person. A negative number
  // becomes 0.
  levels = std::clamp<int64_t>(std::min(levels, MOST - before), 0, (Now() - since) / LEVEL_TIME);
  // A first report of no levels is stored too, so that saving begins there.
  if (row.is_null() || levels > 0 || row["until"] > Now())
    change.Run("INSERT OR REPLACE INTO won VALUES(?, ?, ?, ?)", person, since + levels * LEVEL_TIME, today, before + levels);
  return levels;
}

bool Limits::CountPayment(Transaction& change, const std::string& person, const std::string& pack, const std::string& sale) {
  constexpr int64_t MOST = 12;
  // At the limit the update changes no row, which gives false.
  return change.Run("INSERT INTO bought VALUES(?, ?, ?, 1) ON CONFLICT(person, pack, sale) DO UPDATE SET times = times + 1 "
                    "WHERE times < ?",
                    person, pack, sale, MOST * world.options.people) > 0;
}

bool Limits::CountMessage(const std::string& person) {
  constexpr double EACH = 3, SAVED = 300;  // seconds
  double &until = written[person], now = double(Now());
  // Whoever is new starts at 0, which becomes 300 seconds ago: enough for 100 messages at once for
  // one person.
  until = std::clamp(until, now - SAVED, now);  // the clock may have been ahead
  if (until + EACH / world.options.people > now) return world.options.developer;
  until += EACH / world.options.people;
  return true;
}

}  // namespace home
