/*
 * Passes on what players do to the events of their team: won levels become points, and entering,
 * leaving and prizes go to the chest, the league and the points. Each step gets its Courses from
 * the open transaction and shares them between the events. On leaving, prizes are paid first and
 * points given up afterwards, since the prizes depend on them.
 */
#include "teams/TeamEvents.h"

#include <algorithm>

#include "World.h"

namespace home {

// ---- Points

// What a developer's game asks for in this event, to try it out. Only a developer's server gives it.
int64_t TeamEvents::TriedPoints(const json& infos, const Course& course) const {
  constexpr int MOST = 100;
  if (!world.options.developer) return 0;
  int64_t points = 0;
  for (const json& info : infos) {
    // The check for an object comes first, because value() throws on any other kind of JSON.
    const bool isMeant = info.is_object() && info.value("eventId", "") == course.window;
    // Both factors are limited before they are multiplied, so a product is at most 10000 and can't
    // overflow. A score of 30 with mul 5 makes 150, of which the last line leaves 100.
    if (isMeant) points += std::clamp(info.value("score", 0), 0, MOST) * std::clamp(info.value("mul", 1), 0, MOST);
  }
  return std::min<int64_t>(points, MOST);
}

void TeamEvents::AddPoints(Transaction& change, const std::string& player, int64_t levels, const json& infos) {
  const Courses courses(world, change);
  // Called even if no chest is on or no level was won, since it also notes which chest is running
  // now.
  const bool isForLastChest = world.teamChest.AddToLast(change, courses, player, levels);
  for (eTeamEvent event : TEAM_EVENTS) {
    const Course* course = courses.Current(event);
    // Late levels that went to the last chest don't count for the running one as well. The other
    // events still get them.
    if (!course || (event == eTeamEvent::Chest && isForLastChest)) continue;
    const int64_t points = levels + TriedPoints(infos, *course);
    if (points > 0) world.teamPoints.Add(change, player, course->id, points);
  }
}

// ---- Coming and going

void TeamEvents::OnEnter(Transaction& change, const std::string& player, const std::string& team) {
  const Courses courses(world, change);
  // The chest notes the team's total before TakeBack is called, so points that come back with the
  // player aren't part of it.
  world.teamChest.OnEnter(change, courses, player, team);
  for (eTeamEvent event : TEAM_EVENTS) {
    const std::vector<Course> rounds = courses.Open(event);
    if (!rounds.empty()) world.teamPoints.TakeBack(change, player, team, rounds.back());
  }
}

void TeamEvents::OnLeave(Transaction& change, const Player& member) {
  const Courses courses(world, change);
  // Has to happen while the player's row still names the team and the points are still there, as
  // GiveGifts needs both. Computed members get no prizes.
  if (!member.computed) {
    world.teamChest.PayLast(change, courses, member.id);
    world.teamLeague.PayLast(change, courses, member.id);
    // PayLast covers only a course that is over. Chests already filled in an open one are paid
    // here, before the player is gone.
    for (const Course& chest : courses.Open(eTeamEvent::Chest)) world.teamChest.GiveGifts(change, member.id, chest);
  }
  LeavePoints(change, member);
}

void TeamEvents::LeavePoints(Transaction& change, const Player& member) {
  if (!member.computed) world.teamChest.OnLeave(change, Courses(world, change), member.id, member.team);
  // The team also keeps the points of courses that are over, since its members may not have looked at their prizes yet. And
  // the player's next team has no part in them.
  for (const json& row : database.Rows("SELECT id, begins, ends FROM course WHERE ends > ?", Now() - LATEST_PRIZE)) {
    // Only the id and the times are filled in. LeaveBehind gets a course without levels or window.
    Course course;
    course.id = row["id"];
    course.from = row["begins"];
    course.to = row["ends"];
    world.teamPoints.LeaveBehind(change, member, course);
  }
}

// ---- Prizes

void TeamEvents::PayPrizes(Transaction& change, const std::string& player) {
  const Courses courses(world, change);
  world.teamChest.PayLast(change, courses, player);
  world.teamLeague.PayLast(change, courses, player);
}

void TeamEvents::TryToPayPrizes(Transaction& change, const std::string& player) {
  // Runs each step by itself: if the chest's prizes fail, the error is logged and the league's are
  // still paid. PayPrizes, in contrast, lets the error through to its caller.
  auto attempt = [](const std::function<void()>& work) {
    try {
      work();
    } catch (const std::exception& error) {
      std::fprintf(stderr, "prizes of team events: %s\n", error.what());
    }
  };
  // Optional, because it is built inside an attempt but used by the later ones. If that fails,
  // there is nothing to pay by.
  std::optional<Courses> courses;
  attempt([&] { courses.emplace(world, change); });
  if (!courses) return;
  attempt([&] { world.teamChest.PayLast(change, *courses, player); });
  attempt([&] { world.teamLeague.PayLast(change, *courses, player); });
}

}  // namespace home
