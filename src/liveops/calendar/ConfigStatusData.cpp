/*
 * Names the saved fields of tables and their calendar line, and looks tables up by key.
 */
#include "liveops/calendar/ConfigStatusData.h"

ENUM_NAMES(eCompressFormat)
ENUM_NAMES(eEventDownloadStatus)
FIELDS_OF(DownloadEventConfig, Key, Format, Status, Url, ver, isSecond)
FIELDS_OF(ConfigStatusData, eventId, version, configList, info)

std::string DownloadEventConfig::Address() const {
  std::string address = Url;
  std::erase_if(address, [](char c) { return c == '\r' || c == '\n'; });
  return address;
}

DownloadEventConfig* ConfigStatusData::Find(const std::string& key) {
  // If a key occurs twice, the first table counts. The pointer holds until configList changes.
  for (DownloadEventConfig& config : configList)
    if (config.Key == key) return &config;
  return nullptr;
}
