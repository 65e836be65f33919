// DynamicEventConfigHandler.h: the tables of events: downloads them, keeps them on this device, and reads them.
//
// Beside the tables it keeps each event's line of the calendar, so that events go on without a network. The tables of a
// line belong together. If one of a new set can't be downloaded, is refused or can't be stored, the last set stays in use.
// One file for each kind of event says which tables hold. It is written last, so a game that is killed meanwhile still has
// the last set whole.
//
//   std::vector<PinatasConfigRecord> rows;
//   DynamicEventConfigHandler::I->GetConfig(type, id, "ConfigURL", TypeOf<std::vector<PinatasConfigRecord>>(), &rows);
//
// Managers of events use BaseDynamicEvent::GetConfig instead, which is shorter.
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/DynamicEventInfo.h"

ENUM(eCompressFormat, None, Gzip)
ENUM(eEventDownloadStatus, None, Downloading, Successed, Failed)

// One table on this device, or on its way to it.
struct DownloadEventConfig {
  FIELDS(DownloadEventConfig)
  std::string Key;  // The setting that names the table.
  eCompressFormat Format = eCompressFormat::None;
  eEventDownloadStatus Status = eEventDownloadStatus::None;
  std::string Url;        // Where the table came from.
  int ver = 0;            // The version of the event's tables at that time.
  bool isSecond = false;  // Says which of its two files holds the table: a new one never overwrites the one in use.
};

// One line of the calendar, with its tables.
struct ConfigStatusData {
  FIELDS(ConfigStatusData)
  std::string eventId;  // The id of the line.
  int version = 0;
  std::vector<DownloadEventConfig> configList;
  DynamicEventInfo info;

  // None if the line has no table of this key.
  DownloadEventConfig* Find(const std::string& key);
  const DownloadEventConfig* Find(const std::string& key) const { return const_cast<ConfigStatusData*>(this)->Find(key); }
};

// In all functions, `eventId` is the id of a line of the calendar, and `key` the setting that names a table.
class DynamicEventConfigHandler : public Singleton<DynamicEventConfigHandler> {
 public:
  using Urls = Map<std::string, std::string>;  // Addresses of tables, by their key.

  // ---- Downloads. DynamicEventManager::FetchTables is the way to them
  bool IsDownloading(const std::string& eventId) const { return downloadDict.Contains(eventId); }
  bool IsDownloading() const { return !downloadDict.Empty(); }
  // Takes those tables out of `urls` that are on this device already.
  void CheckConfigStatus(const DynamicEventInfo& eventInfo, eDynamicEventType type, Urls& urls);
  void DownloadConfig(eDynamicEventType type, const DynamicEventInfo& eventInfo, const Urls& urls);

  // True if this version of the tables was refused, since it lacks something that the player has paid for. That is known
  // only after the tables have been downloaded, and forgotten when the game ends.
  bool HasDeclined(const DynamicEventInfo& eventInfo) const { return declined.Get(eventInfo.id, -1) == eventInfo.ver; }

  // True if one of the tables on this device has a cell that doesn't fit its column, or names a reward and gives nothing.
  bool HasSlip(eDynamicEventType type, const std::string& eventId) const;

  // ---- Lines of the calendar
  // Saves a line whose tables are on this device.
  void Remember(eDynamicEventType type, const DynamicEventInfo& eventInfo);
  // The saved line, or none.
  std::optional<DynamicEventInfo> LoadConfigStatusEventInfo(eDynamicEventType type, const std::string& eventId);
  const std::vector<ConfigStatusData>& LoadListConfigStatus(eDynamicEventType type) { return Statuses(type); }
  // Deletes saved lines and their tables that are missing in `eventList`, except the line that the player is in. Kinds of
  // events of which the list has no line keep everything.
  void TryDeleteOldEvent(const std::vector<DynamicEventInfo>& eventList);

  // ---- Tables
  // The text of a table. None if it is missing or damaged.
  std::optional<std::string> LoadConfigData(eDynamicEventType type, const std::string& eventId, const std::string& key);
  // Fills `rows`, a vector of records of the type `list`. It stays empty if the table is missing or can't be used. Such a
  // table is downloaded again at the next opportunity.
  void GetConfig(eDynamicEventType type, const std::string& eventId, const std::string& key, const ValueType& list, void* rows);

  // These three look for faults in a table whose rows have the type `list`, and return "" if they find none.
  //
  // A fault with which no event can use the table.
  static std::string ProblemOf(std::string_view csv, const ValueType& list);
  // The first cell that doesn't fit its column. The player would get nothing for that cell.
  static std::string BadCellOf(std::string_view csv, const ValueType& list);
  // The first column that is missing. A table needs a column for each field of its rows, unless FIELDS_OF marks that as
  // Optional.
  static std::string MissingColumn(std::string_view csv, const TypeInfo& row);

  // Reads a table as a spreadsheet exports it. The first row names the fields, the second is for remarks, and the first row
  // with an empty first cell ends the table. Entries of a list are joined by ";", pairs by "-". A single cell that doesn't
  // fit leaves its field at the default. A list or pair that can't be read throws. If a reward in a prize can't be read, or
  // gives nothing, the whole prize is withheld: see RewardTable.h.
  static void ConvertCsvToData(std::string_view csv, const ValueType& list, void* records);
  template <class T>
  static std::vector<T> ConvertCsvToData(std::string_view csv) {
    std::vector<T> rows;
    ConvertCsvToData(csv, TypeOf<std::vector<T>>(), &rows);
    return rows;
  }

 private:
  // The tables of a line that are being downloaded, and then stored.
  struct Batch {
    eDynamicEventType type{};
    DynamicEventInfo info;
    std::vector<DownloadEventConfig> files;
    Map<std::string, std::string> bytes;  // What has arrived, by key. Tables that can't be downloaded are missing.
  };

  std::vector<ConfigStatusData>& Statuses(eDynamicEventType type);
  ConfigStatusData* Find(eDynamicEventType type, const std::string& eventId);
  void SaveStatuses(eDynamicEventType type);
  enum class eChange : int { None, Changed };
  eChange Note(eDynamicEventType type, const DynamicEventInfo& eventInfo);
  void OnAnswer(const std::string& eventId, const std::string& key, const std::string* bytes);
  void RefuseBadTables(Batch& batch);
  bool TakesAway(const Batch& batch);
  void DeclineIfPaidAhead(const Batch& batch);
  bool MayReplace(const Batch& batch);
  void Store(const std::string& eventId);
  void OnStored(const std::string& eventId, const std::string& key, bool isStored);
  void TakeIntoUse(const Batch& batch);

  Map<std::string, Batch> downloadDict;  // By the id of the line.
  Map<std::string, int> declined;        // Versions of tables that were refused, by the id of the line. See HasDeclined.
  // The types of rows by which tables were read in this run, by key. A new table must fit them.
  Map<eDynamicEventType, Map<std::string, const ValueType*>> readers;
  Map<eDynamicEventType, std::vector<ConfigStatusData>> saveConfigStatusDict;
};
