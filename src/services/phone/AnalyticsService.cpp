#include "services/phone/AnalyticsService.h"

#include <sys/stat.h>

#include <fstream>

#include "engine/core/DateTime.h"
#include "engine/data/Files.h"
#include "framework/util/Utility.h"

FIELDS_OF(AnalyticsService, givesId, idTime, failing)

static constexpr std::streamoff LARGEST = 1 << 20;  // bytes; then the log begins anew, and the old one is kept

std::string AnalyticsService::LogFile(const std::string& service) { return Files::DataFolder() + "analytics/" + service + ".log"; }

void AnalyticsService::Write(const std::string& service, const std::string& line) {
  if (service == failing) throw std::runtime_error("the service \"" + service + "\" fails");
  std::string path = LogFile(service);
  std::ofstream log(path, std::ios::app);
  if (!log && Files::MakeFolder(Files::DataFolder() + "analytics")) log.open(path, std::ios::app);
  ::chmod(path.c_str(), 0600);  // it tells when the player plays, and for how long
  log << DateTime::UtcNow().Format() << "  " << line << '\n';
  if (log.tellp() < LARGEST) return;
  log.close();
  Files::Rename(path, path + ".old");
}

Task<std::string> AnalyticsService::InstallationId() {
  co_await Until([] { return I->givesId; });
  co_await RealSeconds(idTime);
  co_return Utility::GetUDID();
}
