// ConfigStatusData.h: what this device notes of a line of the calendar, and of its tables.
#pragma once
#include "liveops/calendar/DynamicEventInfo.h"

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

  std::string Address() const;  // `Url` without line breaks.
  bool IsGood() const { return Status != eEventDownloadStatus::Failed; }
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
