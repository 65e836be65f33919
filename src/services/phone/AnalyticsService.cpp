// AnalyticsService.cpp: writes the log files.
#include "services/phone/AnalyticsService.h"

#include <sys/stat.h>

#include <fstream>

#include "engine/core/DateTime.h"
#include "engine/files/Files.h"
#include "framework/util/Utility.h"

FIELDS_OF(AnalyticsService, givesId, idTime, failing)

// When a log has so many bytes, a new one begins, and this one is kept as ".old".
static constexpr std::streamoff LARGEST_LOG = 1 << 20;

std::string AnalyticsService::LogFile(const std::string& service) { return Files::DataFolder() + "analytics/" + service + ".log"; }

void AnalyticsService::Write(const std::string& service, const std::string& line) {
  if (service == failing) throw std::runtime_error("the service \"" + service + "\" fails");
  std::string path = LogFile(service);
  std::ofstream log(path, std::ios::app);
  if (!log && Files::MakeFolder(Files::DataFolder() + "analytics")) log.open(path, std::ios::app);
  ::chmod(path.c_str(), 0600);  // Only the player may read it, since it says when and how long the player plays.
  log << DateTime::UtcNow().Format() << "  " << line << '\n';
  if (log.tellp() < LARGEST_LOG) return;
  log.close();
  Files::Rename(path, path + ".old");
}

Task<std::string> AnalyticsService::InstallationId() {
  co_await Until([] { return I->givesId; });
  co_await RealSeconds(idTime);
  co_return Utility::GetUDID();
}
