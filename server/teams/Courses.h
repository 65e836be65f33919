// Courses.h: when the two events of teams are on. A course is one time that the team chest is on, or one round of the team
// league.
//
//   const Courses courses(world, change);
//   if (const Course* chest = courses.Current(eTeamEvent::Chest)) … chest->to …
//
// Designers may change the calendar and its tables at any time. So a course is written down while it is on, and again
// whenever something about it changes. Once it is over, its prizes go by what was written down last.
#pragma once
#include <array>
#include <optional>

#include "Part.h"
#include "edited/Tables.h"

namespace home {

enum class eTeamEvent { Chest, League };
constexpr eTeamEvent TEAM_EVENTS[] = {eTeamEvent::Chest, eTeamEvent::League};
const char* NameInCalendar(eTeamEvent event);

// For players who come back after a year: prizes of courses that ended before this time are lost.
constexpr int64_t LATEST_PRIZE = 400 * DAY;

struct Course {
  std::string id;  // ends with the first day; once the course has begun, it stays, even if a designer moves the window
  eTeamEvent event = eTeamEvent::Chest;
  std::string window;         // the id of the event's window in the calendar, which may have several rounds
  int64_t from = 0, to = 0;   // the first and the last second
  int round = 0;              // its number in the window
  json tables;                // the names of the event's tables, by key
  std::vector<Row> levels;    // the table of chests, or of leagues, with the points that each of them needs
  std::vector<Row> rewards;   // the table of prizes

  // The row of `rewards` for a rank in a chest or league. The last row also holds for all lower ranks. Empty if there is
  // none.
  Row Reward(const std::string& level, int rank) const;
};

// All courses as they are at one moment of a call.
class Courses {
 public:
  // First writes down what has begun, ended or changed since somebody last looked.
  Courses(World& world, Transaction& change);

  const Course* Current(eTeamEvent event) const;  // null if the event isn't on now

  // All rounds of the same window up to this one, which comes last.
  std::vector<Course> RoundsUpTo(const Course& last) const;
  // The rounds so far of a window that isn't over. The event may be paused now. Empty if there is no such window.
  std::vector<Course> Open(eTeamEvent event) const;
  // Of the courses that are over, the last one in which the player has scored. Courses that ended longer ago than
  // LATEST_PRIZE don't count.
  std::optional<Course> LastOf(const std::string& player, eTeamEvent event) const;

  // ---- For the data of servers from before 31 December 2026, which wrote down no courses

  // By the calendar alone: the rounds so far of the window that is on at this time.
  static std::vector<Course> Planned(World& world, eTeamEvent event, int64_t time);
  // Writes a course down, with its tables as they are now. If these can't be used, those of the course before go on.
  static void Write(World& world, Transaction& change, Course course);

 private:
  std::optional<Course> Follow(Transaction& change, eTeamEvent event);

  World& world;
  std::array<std::optional<Course>, std::size(TEAM_EVENTS)> current;
};

}  // namespace home
