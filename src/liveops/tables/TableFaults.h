// TableFaults.h: faults in the tables of events, for designers. Players get the table without the faulty cells, and hear
// nothing of it. The program `content` sets these functions, and tells designers where each fault stands.
#pragma once
#include <functional>
#include <string>
#include <string_view>

struct ValueType;

namespace TableFaults {
// Called for each table that is read: the line of the calendar, the setting that names the table, its text, and the type of
// its rows.
inline std::function<void(const std::string& eventId, const std::string& key, std::string_view csv, const ValueType& rows)> onTable;
// Called for each cell that doesn't fit. Lines are counted from 1.
inline std::function<void(size_t line, const std::string& problem)> onFault;
// Called for faults that only the event itself can see: EventSlip.h. `key` names the table, or a setting.
inline std::function<void(const std::string& key, size_t line, const std::string& problem)> onSlip;

// True if tables are read for designers, who get to see each row as it is. Players don't get rows that give nothing.
inline bool IsForDesigners() { return bool(onTable); }

// The line of a row in its spreadsheet. Rows are counted from 0, and two lines stand above them: the names of the columns
// and the remarks.
constexpr size_t LineOfRow(size_t row) { return row + 3; }

inline void Tell(size_t line, const std::string& problem) {
  if (onFault) onFault(line, problem);
}
}  // namespace TableFaults
