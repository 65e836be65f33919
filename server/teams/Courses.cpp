#include "teams/Courses.h"

#include <algorithm>

#include "World.h"
#include "gifts/Goods.h"

namespace home {

const char* NameInCalendar(eTeamEvent event) { return event == eTeamEvent::Chest ? "TeamChest" : "TeamChestLeague"; }

Row Course::Reward(const std::string& level, int rank) const {
  Row reward;
  for (const Row& row : rewards) {
    if (!IsSame(row.at("chestLevel"), level)) continue;
    if (reward.empty() || ToNumber(row.at("rank")) <= rank) reward = row;
  }
  return reward;
}

// ---- What the calendar says

// How long the rounds of an event last, in seconds. The calendar has them as "604800;604800;604800". The last round isn't
// among them, since it lasts until the event ends, whatever its own time is.
static std::vector<int64_t> LengthsOfRounds(const json& line) {
  const json written = line.value("keys", json::object()).value("RoundTimes", json());
  if (!written.is_string()) return {};
  std::string times = written;
  std::vector<int64_t> lengths;
  for (size_t end = times.find(';'); end != times.npos; end = times.find(';')) {
    lengths.push_back(std::max<int64_t>(DAY, std::atoll(times.c_str())));
    times.erase(0, end + 1);
  }
  return lengths;
}

// A course that has begun keeps its id. A new one gets an id that isn't smaller than that of its window, since `RoundsUpTo`
// looks between the two.
static std::string IdOf(World& world, const Course& course, const std::string& line) {
  const json noted = world.database.One(
      "SELECT id FROM course WHERE window = ? AND begins <= ? AND ends >= ? ORDER BY begins DESC LIMIT 1", course.window, course.to,
      course.from);
  if (!noted.is_null()) return noted["id"];
  return std::max(course.window, line + "-" + DateId(course.from));
}

std::vector<Course> Courses::Planned(World& world, eTeamEvent event, int64_t time) {
  const Running window = world.calendar.Find(NameInCalendar(event), time);
  std::vector<Course> rounds;
  if (window.id.empty()) return rounds;
  const std::vector<int64_t> lengths = LengthsOfRounds(window.line);
  for (int64_t from = window.from; from <= time; from = rounds.back().to + 1) {
    const size_t number = rounds.size();
    Course round;
    round.event = event;
    round.window = window.id;
    round.from = from;
    round.to = number < lengths.size() ? std::min(window.to, from + lengths[number] - 1) : window.to;
    round.round = int(number);
    round.tables = window.line.value("tables", json::object());
    round.id = IdOf(world, round, window.line["id"]);
    rounds.push_back(std::move(round));
  }
  return rounds;
}

// ---- What is written down

// False if the tables can't be used. The course then stays as it is.
static bool ReadTables(const Content& content, Course& course) {
  try {
    std::vector<Row> levels = content.Table(course.tables.at("ConfigURL"));
    std::vector<Row> rewards = content.Table(course.tables.at("ConfigRewardURL"));
    Expect(!levels.empty() && !rewards.empty(), "a table is empty");
    for (const Row& row : levels) Expect(row.contains("chestLevel") && ToNumber(row.at("finishScore")) > 0, "finishScore");
    for (const Row& row : rewards) Expect(row.contains("chestLevel") && row.contains("rank") && GivesAll(row), "rank");
    course.levels = std::move(levels);
    course.rewards = std::move(rewards);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

// The courses in these rows of the table `course`.
static std::vector<Course> ReadCourses(World& world, const std::vector<json>& rows) {
  std::vector<Course> courses;
  for (const json& row : rows) {
    const json note = json::parse(row["note"].get<std::string>());
    Course course;
    course.id = row["id"];
    course.event = row["type"] == NameInCalendar(eTeamEvent::Chest) ? eTeamEvent::Chest : eTeamEvent::League;
    course.window = row["window"];
    course.from = row["begins"];
    course.to = row["ends"];
    course.round = note["round"];
    course.tables = note["tables"];
    note["levels"].get_to(course.levels);
    note["rewards"].get_to(course.rewards);
    // There were no sound tables while it was on. It pays its prizes once they are mended.
    if (course.levels.empty()) ReadTables(world.content, course);
    courses.push_back(std::move(course));
  }
  return courses;
}

static std::optional<Course> FirstOf(std::vector<Course> courses) {
  if (courses.empty()) return {};
  return std::move(courses.front());
}

void Courses::Write(World& world, Transaction& change, Course course) {
  const char* type = NameInCalendar(course.event);
  const bool isRead = ReadTables(world.content, course);
  if (!isRead) {
    constexpr const char* BEFORE = "SELECT * FROM course WHERE type = ? AND begins <= ? ORDER BY begins DESC LIMIT 1";
    if (std::optional<Course> before = FirstOf(ReadCourses(world, world.database.Rows(BEFORE, type, world.Now())))) {
      course.levels = before->levels;
      course.rewards = before->rewards;
    }
  }
  const json note = {{"round", course.round}, {"tables", course.tables}, {"levels", course.levels}, {"rewards", course.rewards}};
  change.Run("INSERT INTO course VALUES(?, ?, ?, ?, ?, ?) ON CONFLICT(id) DO UPDATE "
             "SET window = excluded.window, ends = excluded.ends, note = excluded.note "
             "WHERE (window, ends, note) <> (excluded.window, excluded.ends, excluded.note)",
             course.id, type, course.window, course.from, course.to, note.dump(-1, ' ', false, json::error_handler_t::replace));
}

// ---- All courses of this moment

Courses::Courses(World& world, Transaction& change) : world(world) {
  for (eTeamEvent event : TEAM_EVENTS) current[size_t(event)] = Follow(change, event);
}

// Brings what is written down up to date, and gives the course that is on now.
//
// What becomes of a course when a designer changes the calendar while it is on: if its last day now lies in the past, or
// another course takes its place, it is over at once. If its line is gone, or begins later now, it is only paused until its
// last day.
std::optional<Course> Courses::Follow(Transaction& change, eTeamEvent event) {
  const char* type = NameInCalendar(event);
  const int64_t now = world.Now();
  world.calendar.Note(change, type);
  change.Run("UPDATE course SET ends = begun.ends FROM begun "
             "WHERE begun.id = window AND course.type = ?1 AND course.ends >= ?2 AND begun.ends < ?2",
             type, now);

  const std::vector<Course> rounds = Planned(world, event, now);
  if (rounds.empty()) return {};
  auto isKnown = [&](const Course& course) { return world.database.Has("SELECT id FROM course WHERE id = ?", course.id); };
  const Course& latest = rounds.back();
  for (const Course& each : rounds)
    if (&each != &latest && !isKnown(each)) Write(world, change, each);  // nobody has called since it began

  const bool isNew = !isKnown(latest);
  Write(world, change, latest);
  const bool replacesAnother = change.Run(
      "UPDATE course SET ends = ?1 - 1 WHERE type = ?2 AND id <> ?3 AND begins < ?1 AND ends >= ?1", now, type, latest.id);
  // It begins where the other one ends, so that no level counts for both.
  if (replacesAnother && isNew) change.Run("UPDATE course SET begins = ? WHERE id = ?", now, latest.id);
  return FirstOf(ReadCourses(world, world.database.Rows("SELECT * FROM course WHERE id = ?", latest.id)));
}

const Course* Courses::Current(eTeamEvent event) const {
  const std::optional<Course>& course = current[size_t(event)];
  return course ? &*course : nullptr;
}

std::vector<Course> Courses::RoundsUpTo(const Course& last) const {
  return ReadCourses(world, world.database.Rows("SELECT * FROM course WHERE type = ? AND id BETWEEN ? AND ? ORDER BY begins",
                                                NameInCalendar(last.event), last.window, last.id));
}

std::vector<Course> Courses::Open(eTeamEvent event) const {
  std::optional<Course> open = FirstOf(
      ReadCourses(world, world.database.Rows("SELECT * FROM course WHERE type = ?1 AND begins <= ?2 AND ends >= ?2",
                                             NameInCalendar(event), world.Now())));
  return open ? RoundsUpTo(*open) : std::vector<Course>();
}

std::optional<Course> Courses::LastOf(const std::string& player, eTeamEvent event) const {
  constexpr const char* LAST = "SELECT course.* FROM course JOIN score ON event = course.id WHERE player = ? AND score > 0 "
                               "AND type = ? AND ends < ? AND ends > ? ORDER BY ends DESC LIMIT 1";
  const int64_t now = world.Now();
  return FirstOf(ReadCourses(world, world.database.Rows(LAST, player, NameInCalendar(event), now, now - LATEST_PRIZE)));
}

}  // namespace home
