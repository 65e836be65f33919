// TableFaults.h: what the reader of an event's table passes over. Players get the rest of the table; the program `content` listens,
// and tells designers where it stands.
#pragma once
#include <functional>
#include <string>
#include <string_view>

struct ValueType;

namespace TableFaults {
// A table is read: the event, the setting that names it, its text, and the type of its rows.
inline std::function<void(const std::string& eventId, const std::string& key, std::string_view csv, const ValueType& rows)> onTable;
// Lines are counted from 1.
inline std::function<void(size_t line, const std::string& problem)> onFault;
// A rule of this event alone is broken (EventSlip.h). `key` names the table, or a setting.
inline std::function<void(const std::string& key, size_t line, const std::string& problem)> onSlip;

inline void Tell(size_t line, const std::string& problem) {
  if (onFault) onFault(line, problem);
}
}  // namespace TableFaults
