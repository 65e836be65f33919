// Calendar.h: which events and offers are on, as designers plan them in content/events.json. docs/calendar.md explains that
// file to them.
//
//   Running chest = world.calendar.Find("TeamChest", Now());
//   if (!chest.id.empty()) … chest.to …
//
// Each line of the file describes an event that comes again and again: EventDays.h reads its days, Lineup.h says which of
// two events wins that share days, and BegunEvents.h gives each time that it is on an id. EventList.h tells games of all of
// them.
#pragma once
#include "Part.h"
#include "calendar/Lineup.h"

namespace home {

// One time that an event is on.
struct Running {
  std::string id;  // empty: no such event is on
  int64_t from = 0, to = 0;  // its first and its last second
  json line;  // of events.json
};

class Calendar : public Part {
 public:
  explicit Calendar(World& world);

  // The event of this kind that is on at a time. Those that are always on aren't found.
  Running Find(const std::string& kind, int64_t time) const;
  int UnlockLevel(const std::string& kind) const;  // from which on players get this kind of event
  // Writes down which events of this kind have begun. Call it before `Find` if a new event must not be taken for another
  // one: a designer may have changed the line since the last call, and the event that had begun is still the same one.
  void Note(Transaction& change, const std::string& kind);
  // The windows of an event that games hear of: the one that is on, those to come, and then the last one that is over.
  std::vector<Window> WindowsForGames(Transaction& change, const Lineup& events, size_t event);
};

}  // namespace home
