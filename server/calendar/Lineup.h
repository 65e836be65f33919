// Lineup.h: the events of one kind, in the order of the calendar's lines.
//
// Two events of one kind can't be on at the same time: games would take one of them, and begin the player's record of it
// anew. So the one whose line stands higher wins, and the other one leaves out each window that shares a day with it.
//
//   Lineup races(calendar, "TopRacer");
//   for (size_t i = 0; i < races.Count(); i++)
//     for (const Window& window : races.WindowsFrom(i, now)) …   // without those that it leaves out
#pragma once
#include "calendar/EventDays.h"

namespace home {

class Lineup {
 public:
  Lineup() = default;
  // All lines of this kind. They must outlive the lineup, and must have passed their checks.
  Lineup(const nlohmann::json& lines, const std::string& kind);
  void Add(const nlohmann::json& line);  // below all others

  size_t Count() const { return events.size(); }
  const nlohmann::json& LineOf(size_t event) const { return *events[event].line; }
  const EventDays& DaysOf(size_t event) const { return events[event].days; }

  std::vector<Window> WindowsFrom(size_t event, int64_t now, int64_t ahead = 0) const;

  // Why an event leaves out a window.
  struct Winner {
    const nlohmann::json& line;
    int64_t day;  // the first that both would have
  };
  std::optional<Winner> WinnerOver(size_t event, const Window& window) const;  // none if the event is on

 private:
  struct Event {
    const nlohmann::json* line;
    EventDays days;
  };
  std::vector<Event> events;
};

// For some kinds of event the server itself has to know which one is on.
bool IsKnownToServer(const std::string& kind);

}  // namespace home
