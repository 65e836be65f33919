// NewTables.h: new tables of one line of the calendar, while they are downloaded and checked. They aren't in use yet. The
// tables of a line belong together, so all of them take the place of the last ones, or none does.
#pragma once
#include "liveops/calendar/ConfigStatusData.h"

struct NewTables {
  // `urls` are the addresses of the tables, by their key.
  NewTables(eDynamicEventType type, const DynamicEventInfo& line, const Map<std::string, std::string>& urls);

  eDynamicEventType type;
  DynamicEventInfo line;
  std::vector<DownloadEventConfig> files;
  Map<std::string, std::string> bytes;  // What has arrived, by key.

  // Marks tables as failed that are damaged, and all of them if one has a slip.
  void RefuseBad();
  // True if one of them lacks something that the table in use has.
  bool TakesAway() const;
  // Are they good enough to replace the last ones? If the line had none, whatever has arrived counts, and the rest is asked
  // for again.
  bool CanReplaceLast() const;

 private:
  std::string TextOf(const DownloadEventConfig& file) const;
};
