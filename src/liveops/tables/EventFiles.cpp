// EventFiles.cpp: names and reads the files of events.
#include "liveops/tables/EventFiles.h"

#include "engine/core/Log.h"
#include "engine/data/Encoding.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "framework/core/SavedRecords.h"
#include "liveops/calendar/ConfigStatusData.h"
#include "liveops/calendar/eDynamicEventType.h"

// Names the files that hold the tables and saved lines of events, deletes tables, and reads the
// lines back. Each kind of event has a folder of its own, from which both path functions start, so
// tables and lines of one kind lie side by side.
static constexpr const char* FILE_CONFIG_STATUS = "_ConfigStatusV2";

std::string EventFiles::FolderOf(eDynamicEventType type) { return Files::DataFolder() + "DynamicEvents/" + NameOf(type) + "/"; }

// Ids and keys come from the server, so characters that a file name can't hold are escaped.
std::string EventFiles::PathOfTable(eDynamicEventType type, const std::string& eventId, const std::string& key, bool isSecond) {
  const std::string name = Encoding::ForUrl(eventId + "_" + key);
  // A name that still isn't safe after escaping is replaced by its hash. The "+" is added after
  // that, so both files of a table share one stem.
  return FolderOf(type) + (Files::IsSafeName(name) ? name : Encoding::Sha256(name)) + (isSecond ? "+" : "");
}

void EventFiles::DeleteTables(eDynamicEventType type, const ConfigStatusData& line) {
  for (const DownloadEventConfig& table : line.configList)
    for (bool isSecond : {false, true}) Files::Delete(PathOfTable(type, line.eventId, table.Key, isSecond));
}

std::string EventFiles::PathOfLines(eDynamicEventType type) { return FolderOf(type) + FILE_CONFIG_STATUS; }

std::vector<ConfigStatusData> EventFiles::ReadLines(eDynamicEventType type) {
  std::vector<ConfigStatusData> lines;
  const std::string path = PathOfLines(type);
  // A missing file gives an empty list without being logged as damage.
  if (!Files::Exists(path)) return lines;
  const std::optional<std::string> text = SavedRecords::Unseal(Files::Read(path).value_or(""));
  try {
    // Thrown here so that a broken seal ends in the same handler as text that can't be parsed.
    if (!text) throw JsonError("its checksum is wrong");
    Json::Read(*text, lines);
  } catch (const JsonError& error) {
    Log::Error("\"" + path + "\" is damaged, and its events are fetched anew: " + error.what());
  }
  return lines;
}
