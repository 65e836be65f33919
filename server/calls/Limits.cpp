#include "calls/Limits.h"

#include <algorithm>

#include "World.h"

namespace home {

// ---- Deeds

static constexpr int64_t MOST_A_DAY = 20;

int64_t Limits::TimesToday(const std::string& person, const std::string& deed) {
  json row = database.One("SELECT times FROM deed WHERE person = ? AND deed = ? AND day = ?", person, deed, Now() / DAY);
  return row.is_null() ? 0 : row["times"].get<int64_t>();
}

bool Limits::IsUsedUp(const std::string& person, const char* deed) {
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

static std::string WrongWord(const std::string& account) { return "wrong word " + account; }

bool Limits::MayTryWord(const std::string& person, const std::string& account) {
  return TimesToday(person, WrongWord(account)) < MOST_A_DAY;
}

void Limits::CountWrongWord(Transaction& change, const std::string& person, const std::string& account) {
  CountOne(change, person, WrongWord(account));
}

void Limits::ForgetWrongWords(Transaction& change, const std::string& person, const std::string& account) {
  change.Run("DELETE FROM deed WHERE person = ? AND deed = ?", person, WrongWord(account));
}

void Limits::ForgetWrongWordsOfAll(Transaction& change, const std::string& account) {
  change.Run("DELETE FROM deed WHERE deed = ?", WrongWord(account));
}

bool Limits::MayMakeAccount(const std::string& user) {
  constexpr int64_t MOST = 50, TIME = 30 * DAY;
  const int64_t made = database.One("SELECT COUNT(*) AS made FROM signin JOIN account ON id = account "
                                    "WHERE login = ? AND created > ?",
                                    user, Now() - TIME)["made"];
  return user.empty() || made < MOST * world.options.people || world.options.developer;
}

// ---- What only games can know, and could invent

int64_t Limits::CountLevels(Transaction& change, const std::string& person, int64_t levels) {
  const int people = world.options.people;
  const int64_t LEVEL_TIME = std::max(1, 20 / people);  // seconds
  // A day. A family at one computer may win as many, and so may a player after two weeks without a network.
  const int64_t MOST_LEVELS = 300 * people;
  constexpr int64_t FIRST_LEVELS = 5;  // which a new player may have won before the first report

  json row = database.One("SELECT until, day, levels FROM won WHERE person = ?", person);
  const int64_t today = Now() / DAY;
  const int64_t wonToday = !row.is_null() && row["day"] == today ? row["levels"].get<int64_t>() : 0;

  // The time since then isn't used up by levels yet.
  int64_t unusedSince = Now() - FIRST_LEVELS * LEVEL_TIME;
  if (!row.is_null()) unusedSince = row["until"];
  else if (levels > 0) unusedSince = 0;  // a person who had won levels before servers counted them
  const int64_t longestAgo = Now() - MOST_LEVELS * LEVEL_TIME;
  unusedSince = std::clamp(unusedSince, longestAgo, Now());  // the clock may have been ahead for a while

  const int64_t possible = (Now() - unusedSince) / LEVEL_TIME;
  const int64_t counted = std::clamp<int64_t>(std::min(levels, MOST_LEVELS - wonToday), 0, possible);
  const bool isClockSetBack = !row.is_null() && row["until"] > Now();
  if (row.is_null() || counted > 0 || isClockSetBack)
    change.Run("INSERT OR REPLACE INTO won VALUES(?, ?, ?, ?)", person, unusedSince + counted * LEVEL_TIME, today,
               wonToday + counted);
  return counted;
}

bool Limits::CountPayment(Transaction& change, const std::string& person, const std::string& pack, const std::string& sale) {
  constexpr int64_t MOST = 12;
  return change.Run("INSERT INTO bought VALUES(?, ?, ?, 1) ON CONFLICT(person, pack, sale) DO UPDATE SET times = times + 1 "
                    "WHERE times < ?",
                    person, pack, sale, MOST * world.options.people) > 0;
}

bool Limits::CountMessage(const std::string& person) {
  constexpr double LONGEST_SILENCE = 300;  // seconds that count
  const double messageTime = 3.0 / world.options.people;
  const double now = double(Now());
  double& until = busyUntil[person];
  until = std::clamp(until, now - LONGEST_SILENCE, now);  // the clock may have been ahead for a while
  if (until + messageTime > now) return world.options.developer;
  until += messageTime;
  return true;
}

}  // namespace home
