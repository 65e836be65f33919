// DynamicEventConfigHandler.h: the tables of events on this device. It downloads them, keeps them, and reads them.
//
// Beside the tables it keeps each event's line of the calendar, so that events go on without a network. The tables of a
// line belong together. If one of a new set can't be downloaded, has a slip (TableCheck.h) or can't be stored, the last set
// stays in use.
// One file for each kind of event says which tables hold. It is written last, so a game that is killed meanwhile still has
// the last set whole.
//
//   std::vector<PinatasConfigRecord> rows;
//   DynamicEventConfigHandler::I->GetConfig(type, id, "ConfigURL", TypeOf<std::vector<PinatasConfigRecord>>(), &rows);
//
// Managers of events use BaseDynamicEvent::GetConfig instead, which is shorter. EventTables decides what is downloaded, and
// when.
#pragma once
#include <functional>
#include <map>

#include "engine/routines/Routine.h"
#include "framework/core/Singleton.h"
#include "liveops/tables/NewTables.h"
#include "liveops/tables/TableReader.h"

// In all functions, `lineId` is the id of a line of the calendar, and `key` the setting that names a table.
class DynamicEventConfigHandler : public Singleton<DynamicEventConfigHandler> {
 public:
  using Urls = Map<std::string, std::string>;  // Addresses of tables, by their key.

  // ---- Lines of the calendar
  // Saves a line whose tables are on this device.
  void Remember(eDynamicEventType type, const DynamicEventInfo& line);
  // The saved line, or none.
  std::optional<DynamicEventInfo> LoadConfigStatusEventInfo(eDynamicEventType type, const std::string& lineId);
  // The saved line with its tables, or none.
  const ConfigStatusData* FindLine(eDynamicEventType type, const std::string& lineId) { return Find(type, lineId); }
  const std::vector<ConfigStatusData>& LoadListConfigStatus(eDynamicEventType type) { return LinesOf(type); }
  // Deletes saved lines and their tables that are missing in `eventList`, except those in `linesInUse`. Kinds of events of
  // which the list has no line keep everything.
  void TryDeleteOldEvent(const std::vector<DynamicEventInfo>& eventList, const std::vector<std::string>& linesInUse);

  // ---- Tables
  // The text of a table. None if it is missing or damaged.
  std::optional<std::string> LoadConfigData(eDynamicEventType type, const std::string& lineId, const std::string& key);
  // Fills `rows`, a vector of the type `list`. It stays empty if the table is missing or has a slip. Such a table is
  // downloaded again at the next opportunity.
  void GetConfig(eDynamicEventType type, const std::string& lineId, const std::string& key, const ValueType& list, void* rows);
  // The event can't run with the tables of this line, so they are downloaded again at the next opportunity. They stay until
  // then, since the player may be owed something by them.
  void MarkOutdated(eDynamicEventType type, const std::string& lineId);

  // The first slip in some tables of an event, with its line. "" if there is none.
  static std::string SlipIn(eDynamicEventType type, const std::map<std::string, std::string>& textsByKey);

  // Reads the text of a table: see TableReader.h. Throws if a list or pair can't be read.
  template <class T>
  static std::vector<T> ConvertCsvToData(std::string_view csv) {
    std::vector<T> rows;
    TableReader::Read(csv, TypeOf<std::vector<T>>(), &rows);
    return rows;
  }

  // ---- Downloads
  // Takes those tables out of `urls` that are on this device already.
  void CheckConfigStatus(const DynamicEventInfo& line, eDynamicEventType type, Urls& urls);
  // Downloads these tables of a line, and takes them into use together. Before that, `mayReplaceLast` is asked whether the
  // player may get them in place of the last ones. It is kept until the download has ended, so it must look by a Ref whether
  // its owner is still there.
  using MayReplaceLast = std::function<bool(const NewTables&)>;
  void DownloadConfig(eDynamicEventType type, const DynamicEventInfo& line, const Urls& urls, MayReplaceLast mayReplaceLast);
  bool IsDownloading(const std::string& lineId) const;
  bool IsDownloading() const;

 private:
  std::vector<ConfigStatusData>& LinesOf(eDynamicEventType type);
  ConfigStatusData* Find(eDynamicEventType type, const std::string& lineId);
  void SaveLines(eDynamicEventType type);
  // Changes the saved line in memory only. False if it is the same already.
  bool ChangeLine(eDynamicEventType type, const DynamicEventInfo& line);
  void MarkFailed(eDynamicEventType type, const std::string& lineId, const std::string& key);

  Task<> Download(NewTables tables, MayReplaceLast mayReplaceLast);
  void TakeIntoUse(const NewTables& tables);

  Map<std::string, Task<>> downloads;  // By the id of the line. Those that have ended stay until the next one begins.
  Map<eDynamicEventType, std::vector<ConfigStatusData>> saveConfigStatusDict;
};
