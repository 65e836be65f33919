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
  // Throws a Mistake if a line lacks a table that such an event needs, or names one that games can't get.
  void ExpectGood(const json& line) const;

  std::vector<std::string> PacksOfStore() const;  // by their names; none if the game's list can't be read

  const TableCheck check;

 private:
  void ExpectAllNamed(const json& line) const;
  std::vector<GoodFiles::Group> GroupsOf(const json& line) const;

  TableCheck::Texts elsewhere;  // what tables may name: packs of the store, and levels of the daily challenge
};

}  // namespace home
