// ServerLists.cpp: puts the question together, and sends it with the player's account.
#include "liveops/calendar/ServerLists.h"

#include "engine/core/DeviceInfo.h"
#include "online/api/OnlineManager.h"
#include "services/server/ServerStatusChecker.h"
#include "services/server/UWRManager.h"

Task<std::string> ServerLists::Ask(eOnlineDomainKey domain, std::string path) {
  // No request goes out while the server is inactive, and the caller gets the same empty text as
  // after a failed request below.
  if (!ServerStatusChecker::IsServerActive()) co_return "";
  // FillPath gets the version first and the country second, to match {0} and {1} in the path.
  const std::string url = OnlineConfig::GetURL(domain) +
                          OnlineConfig::FillPath(path, {DeviceInfo::AppVersion(), OnlineManager::I->GetCountryCode()});
  UWROptions options = UWROptions::Account();
  UWRReply answer = co_await UWRManager::I->Send("GET", url, "", options);
  if (!answer) co_return "";
  co_return answer.text;
}
