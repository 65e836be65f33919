#include "services/server/NetworkErrorTab.h"

#include "services/server/InternetChecker.h"

FIELDS_OF(NetworkErrorTab, GroupNoInternet, GroupMaintain, Optional(backgroundObject), showNoInternetWhenDontMatchCase)

void NetworkErrorTab::OnEnable() {
  Listen(InternetChecker::OnInternetStatusChanged, &NetworkErrorTab::Refresh);
  Listen(ServerStatusChecker::OnStatusChanged, &NetworkErrorTab::OnStatus);
  Refresh();
}

void NetworkErrorTab::OnStatus(eServerStatusType, eServerStatusType now) {
  if (now == eServerStatusType::Maintenance) Refresh();
}

void NetworkErrorTab::Refresh() {
  const bool isOnline = InternetChecker::internetStatus();
  const bool isMaintenance = isOnline && ServerStatusChecker::IsServerMaintain();
  const bool isNoNetworkShown = !isOnline || (!isMaintenance && showNoInternetWhenDontMatchCase);
  GroupNoInternet->SetActive(isNoNetworkShown);
  GroupMaintain->SetActive(isMaintenance);
  if (backgroundObject) backgroundObject->SetActive(isNoNetworkShown || isMaintenance);
}
