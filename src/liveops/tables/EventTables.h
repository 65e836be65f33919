// EventTables.h: sees to it that events have their tables on this device, and says which version of them holds. Designers
// may save new tables at any time. Usually an event takes them as soon as they are here, but the player keeps the last ones
//   - when the window is over: designers often save the tables of the next window before the player has claimed the prizes
//     of the last one.
//   - when the player has paid for rewards that come later, and the new tables lack some of them.
#pragma once
#include "engine/routines/Semaphore.h"
#include "liveops/calendar/DynamicEventInfo.h"

class BaseDynamicEvent;
struct NewTables;

class EventTables : public Tracked {
 public:
  // Downloads the tables of a line that are missing on this device. True if all of them are here.
  Task<bool> Fetch(DynamicEventInfo line);
  // If the player must keep the tables that the event has now, `line` gets those, with the settings that belong to them.
  void KeepLast(const BaseDynamicEvent& event, DynamicEventInfo& line) const;
  // Gives `line` the last tables and settings of it that were good. False if there are none.
  [[nodiscard]] static bool UseLastGood(DynamicEventInfo& line);

 private:
  bool MustKeepLast(const BaseDynamicEvent& event, const DynamicEventInfo& line) const;
  bool MayReplaceLast(const NewTables& tables);

  // Tables are small, and on a slow network each waits for its answer. So this many events download at the same time.
  static constexpr int PARALLEL_DOWNLOADS = 6;
  Semaphore downloads{PARALLEL_DOWNLOADS};
  // Versions of tables that lack something for which the player has paid, by the id of the line. That is known only after
  // they have been downloaded, and forgotten when the game ends.
  Map<std::string, int> declined;
};
