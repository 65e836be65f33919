// EventTables.h: the tables of the events in the calendar. Each kind of event needs its own, and the game's
// Services/TableColumns.json says what must stand in them.
#pragma once
#include "Part.h"
#include "edited/GoodFiles.h"
#include "liveops/tables/TableCheck.h"

namespace home {

class EventTables : public Part {
 public:
  explicit EventTables(World& world);

  // Takes over the tables that these lines of the calendar name, as far as they have no mistakes.
  void Update(const json& lines);
  // Throws a Mistake if games can't get all tables that a line names.
  void ExpectGood(const json& line) const;

  const TableCheck check;

 private:
  std::vector<GoodFiles::Group> GroupsOf(const json& line) const;
};

}  // namespace home
