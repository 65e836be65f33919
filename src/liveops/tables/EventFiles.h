// EventFiles.h: where this device keeps the tables of events, and the file that says which of them hold. All are sealed, so
// that players can't edit their prizes: see SavedRecords.h.
#pragma once
#include <string>
#include <vector>

#include "config/LiveOpsEnums.h"

struct ConfigStatusData;

namespace EventFiles {
constexpr size_t LARGEST_TABLE = 8 * 1024 * 1024;  // Bytes, packed or not.

std::string FolderOf(eDynamicEventType type);

// A table has two files, of which one is in use, and the other one free for the next version of the table. `eventId` is the
// id of a line of the calendar, `key` the setting that names the table.
std::string PathOfTable(eDynamicEventType type, const std::string& eventId, const std::string& key, bool isSecond);
void DeleteTables(eDynamicEventType type, const ConfigStatusData& line);

// The lines of one kind of event, with what is known of their tables.
std::string PathOfLines(eDynamicEventType type);
std::vector<ConfigStatusData> ReadLines(eDynamicEventType type);  // Empty if the file is missing or damaged.
}                                                                 // namespace EventFiles
