// DynamicEventConfigHandler.h: the tables of events: downloaded, kept on this device, and read.
//
// Beside the tables it keeps each event's description, so that events go on without a network. Both change together: where one
// of a new set can't be had, is refused or can't be stored, the last set stays in use. That file of descriptions is written last and
// says which tables hold, so a game that is killed meanwhile has the last set whole.
//
//   std::vector<PinatasConfigRecord> rows;
//   DynamicEventConfigHandler::I->GetConfig(type, id, "ConfigURL", TypeOf<std::vector<PinatasConfigRecord>>(), &rows);
//
// Managers ask for theirs by BaseDynamicEvent::GetConfig.
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/DynamicEventInfo.h"

ENUM(eCompressFormat, None, Gzip)
ENUM(eEventDownloadStatus, None, Downloading, Successed, Failed)

// One table.
struct DownloadEventConfig {
  FIELDS(DownloadEventConfig)
  std::string Key;  // of the setting that names it
  eCompressFormat Format = eCompressFormat::None;
  eEventDownloadStatus Status = eEventDownloadStatus::None;
  std::string Url;  // where it came from
  int ver = 0;  // the event's version at that time
  bool isSecond = false;  // of its two files on this device: a new table never overwrites the one in use
};

// One event, with its tables.
struct ConfigStatusData {
  FIELDS(ConfigStatusData)
  std::string eventId;  // the server's
  int version = 0;
  std::vector<DownloadEventConfig> configList;
  DynamicEventInfo info;

  DownloadEventConfig* Find(const std::string& key);
  const DownloadEventConfig* Find(const std::string& key) const { return const_cast<ConfigStatusData*>(this)->Find(key); }
};

class DynamicEventConfigHandler : public Singleton<DynamicEventConfigHandler> {
 public:
  using Urls = Map<std::string, std::string>;

  // ---- Downloads: all tables of an event together. DynamicEventManager::FetchTables is the way to them
  bool IsDownloading(const std::string& eventId) const { return downloadDict.Contains(eventId); }
  bool IsDownloading() const { return !downloadDict.Empty(); }
  // Takes those out of `urls` that are here already.
  void CheckConfigStatus(const DynamicEventInfo& eventInfo, eDynamicEventType type, Urls& urls);
  void DownloadConfig(eDynamicEventType type, const DynamicEventInfo& eventInfo, const Urls& urls);

  // Would this version take away something that the player has paid for? Known once its tables have come; until the game ends.
  bool HasDeclined(const DynamicEventInfo& eventInfo) const { return declined.Get(eventInfo.id, -1) == eventInfo.ver; }

  // Has one of the tables that are here a cell that doesn't fit, or goods that it names and doesn't give?
  bool HasSlip(eDynamicEventType type, const std::string& eventId) const;

  // ---- Descriptions
  // Its tables are here.
  void Remember(eDynamicEventType type, const DynamicEventInfo& eventInfo);
  std::optional<DynamicEventInfo> LoadConfigStatusEventInfo(eDynamicEventType type, const std::string& eventId);
  const std::vector<ConfigStatusData>& LoadListConfigStatus(eDynamicEventType type) { return Statuses(type); }
  // Forgets events of these kinds that are no longer listed, unless a player's record still names them.
  void TryDeleteOldEvent(const std::vector<DynamicEventInfo>& eventList);

  // ---- Tables
  // None when it is missing or broken; then it is fetched again with the next chance.
  std::optional<std::string> LoadConfigData(eDynamicEventType type, const std::string& eventId, const std::string& key);
  // Fills a list of records; it stays empty when the table is missing or broken.
  void GetConfig(eDynamicEventType type, const std::string& eventId, const std::string& key, const ValueType& list, void* rows);
  // Why an event can't be played with this table; empty when it can.
  static std::string ProblemOf(std::string_view csv, const ValueType& list);
  // Its first cell that doesn't fit; empty when all do. Players would get nothing for it, so the last table holds on if it has none.
  static std::string BadCellOf(std::string_view csv, const ValueType& list);
  // Rows need a column for each of their fields, unless FIELDS_OF marks it as Optional. Empty: all are there.
  static std::string MissingColumn(std::string_view csv, const TypeInfo& row);
  // Row 1 names the fields, row 2 is for remarks, the first row with an empty first cell ends the table. Lists are joined by
  // ";", pairs by "-". Throws when a list or pair can't be read; single cells that can't keep their default. A prize in whose rows a reward
  // can't be read, or gives nothing, is withheld: see RewardTable.h.
  static void ConvertCsvToData(std::string_view csv, const ValueType& list, void* records);
  template <class T>
  static std::vector<T> ConvertCsvToData(std::string_view csv) {
    std::vector<T> rows;
    ConvertCsvToData(csv, TypeOf<std::vector<T>>(), &rows);
    return rows;
  }

 private:
  struct Batch {
    eDynamicEventType type{};
    DynamicEventInfo info;
    std::vector<DownloadEventConfig> files;
    Map<std::string, std::string> bytes;  // as they came, by key; none of what could not be had
  };

  std::vector<ConfigStatusData>& Statuses(eDynamicEventType type);
  ConfigStatusData* Find(eDynamicEventType type, const std::string& eventId);
  void SaveStatuses(eDynamicEventType type);
  bool Note(eDynamicEventType type, const DynamicEventInfo& eventInfo);  // true when it is another one than before
  void OnAnswer(const std::string& eventId, const std::string& key, const std::string* bytes);
  void Judge(Batch& batch);
  bool TakesAway(const Batch& batch);
  bool MayReplace(const Batch& batch);
  void Accept(const std::string& eventId);
  void SetStored(const std::string& eventId, const std::string& key, bool isStored);

  Map<std::string, Batch> downloadDict;  // by the server's event id
  Map<std::string, int> declined;  // versions, by the server's event id
  // Who has read a table in this run, by its key: a new one must fit him.
  Map<eDynamicEventType, Map<std::string, const ValueType*>> readers;
  Map<eDynamicEventType, std::vector<ConfigStatusData>> saveConfigStatusDict;
};
