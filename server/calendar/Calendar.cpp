#include "calendar/Calendar.h"

#include <algorithm>

#include "World.h"
#include "calendar/CalendarRules.h"
#include "edited/Tables.h"

namespace home {

static constexpr const char* FILE_NAME = "events.json";

Calendar::Calendar(World& world) : Part(world) {
  world.content.Watch(FILE_NAME, [&world](EditedFile& file) { CheckCalendar(file, world); },
                      {"tables", "liveops", "files/challenge", "files/challenge-coin"});
}

Running Calendar::Find(const std::string& kind, int64_t time) const {
  const Lineup events(world.content.Read(FILE_NAME), kind);
  for (size_t i = 0; i < events.Count(); i++) {
    for (const Window& window : events.DaysOf(i).WindowsFrom(time)) {
      const bool isOn = window.Holds(time) && !window.IsEndless() && !events.WinnerOver(i, window);
      if (isOn) return {world.begunEvents.IdOf(events.LineOf(i)["id"], window), window.from, window.to, events.LineOf(i)};
    }
  }
  return {};
}

int Calendar::UnlockLevel(const std::string& kind) const {
  const Lineup gates(world.content.Read(FILE_NAME), "RemoteConfig");
  if (gates.Count() == 0) return 0;
  const json level = gates.LineOf(0).value("keys", json::object()).value("Unlock_Level_" + kind, json(0));
  return ToNumber(level.is_string() ? level.get<std::string>() : level.dump());  // Games read both, too.
}

void Calendar::Note(Transaction& change, const std::string& kind) {
  const Lineup events(world.content.Read(FILE_NAME), kind);
  for (size_t i = 0; i < events.Count(); i++) WindowsForGames(change, events, i);
}

std::vector<Window> Calendar::WindowsForGames(Transaction& change, const Lineup& events, size_t event) {
  const int64_t now = Now();
  const int64_t ahead = world.options.developer ? now + 60 * DAY : 0;  // developers set their clocks ahead, to try what is to come
  std::vector<Window> windows = events.WindowsFrom(event, now, ahead);
  // By the last one, a game that was off for a while sees that the event has ended, also if a designer has made it shorter.
  if (std::optional<Window> last = events.DaysOf(event).LastBefore(now)) windows.push_back(*last);
  std::ranges::stable_partition(windows, [now](const Window& window) { return window.to >= now; });
  world.begunEvents.Name(change, events.LineOf(event)["id"], windows);
  return windows;
}

}  // namespace home
