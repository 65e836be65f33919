// TableFaults.h: what the program `content` hears while the game reads the tables of events. Players have none of this.
#pragma once
#include <functional>
#include <string>
#include <string_view>

struct ValueType;

namespace TableFaults {
// Called for each table that is read: the line of the calendar, the setting that names the table, its text, and the type of
// its rows.
inline std::function<void(const std::string& eventId, const std::string& key, std::string_view csv, const ValueType& rows)> onTable;
// Called for faults that only the event itself can see: EventSlip.h. `key` names the table, or a setting.
inline std::function<void(const std::string& key, size_t line, const std::string& problem)> onSlip;

// True if tables are read for designers. The game then uses tables with slips, too, so that designers hear of all of them.
inline bool IsForDesigners() { return bool(onTable); }

// The line of a row in its spreadsheet. Rows are counted from 0, and two lines stand above them: the names of the columns
// and the remarks.
constexpr size_t LineOfRow(size_t row) { return row + 3; }
}  // namespace TableFaults
