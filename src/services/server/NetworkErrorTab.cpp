/*
 * Shows one of two messages, or none, over a menu. Events only prompt Refresh, which reads the
 * present state of network and servers itself, so it is also right when the tab has just been
 * enabled.
 */
#include "services/server/NetworkErrorTab.h"

#include "engine/ui/Label.h"
#include "services/server/InternetChecker.h"
#include "services/server/LostConnection.h"

FIELDS_OF(NetworkErrorTab, GroupNoInternet, GroupMaintain, textNoInternet, Optional(backgroundObject),
          showNoInternetWhenDontMatchCase)

void NetworkErrorTab::OnEnable() {
  textNoInternet->SetTerm(LostConnection::TermOf("NetworkErrorTab_Name"));
  Listen(InternetChecker::OnInternetStatusChanged, &NetworkErrorTab::Refresh);
  Listen(ServerStatusChecker::OnStatusChanged, &NetworkErrorTab::OnStatus);
  Refresh();
}

// The end of maintenance doesn't change the tab; that waits for the next Refresh.
void NetworkErrorTab::OnStatus(eServerStatusType, eServerStatusType now) {
  if (now == eServerStatusType::Maintenance) Refresh();
}

void NetworkErrorTab::Refresh() {
  const bool isOnline = InternetChecker::internetStatus();
  // Maintenance only counts while there is a network, so the two messages never appear together.
  const bool isMaintenance = isOnline && ServerStatusChecker::IsServerMaintain();
  const bool isNoNetworkShown = !isOnline || (!isMaintenance && showNoInternetWhenDontMatchCase);
  GroupNoInternet->SetActive(isNoNetworkShown);
  GroupMaintain->SetActive(isMaintenance);
  if (backgroundObject) backgroundObject->SetActive(isNoNetworkShown || isMaintenance);
}
