// TableColumns.h: keeps assets/Services/TableColumns.json in step with the records that the game makes of the rows of tables.
// TableCheck.h explains that file.
#pragma once
#include <map>
#include <string>

struct TypeInfo;

namespace TableColumns {
// The records by their table, as "TopRacer/ConfigRewardURL".
using Records = std::map<std::string, const TypeInfo*>;

// The file as it should be. Tables that aren't in `records`, and the rules behind the types of columns, stay as they are in
// `known`, the present file.
std::string Write(const Records& records, const std::string& known);

// Set by `content --columns`: the file is written. Otherwise a difference is reported as a fault.
inline bool areWritten = false;
}  // namespace TableColumns
