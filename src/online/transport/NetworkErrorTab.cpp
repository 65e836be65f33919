/*
 * Chooses between two covers, from the network state and the server status, whenever one of their
 * events calls for it.
 */
#include "online/transport/NetworkErrorTab.h"

#include "online/transport/InternetChecker.h"

FIELDS_OF(NetworkErrorTab, GroupNoInternet, GroupMaintain, Optional(backgroundObject), showNoInternetWhenDontMatchCase)

void NetworkErrorTab::OnEnable() {
  Listen(InternetChecker::OnInternetStatusChanged, &NetworkErrorTab::Refresh);
  Listen(ServerStatusChecker::OnStatusChanged, &NetworkErrorTab::OnStatus);
  // The events tell only changes, so the present state has to be read once here.
  Refresh();
}

void NetworkErrorTab::OnStatus(eServerStatusType, eServerStatusType now) {
  if (now == eServerStatusType::Maintenance) Refresh();
}

void NetworkErrorTab::Refresh() {
  // Without a network the last known server status doesn't count: the offline cover wins, and the
  // two never show together.
  bool maintained = InternetChecker::internetStatus && ServerStatusChecker::IsServerMaintain();
  // With the flag set, the offline cover also stands for a failure while there is a network and no
  // maintenance.
  bool offline = !InternetChecker::internetStatus || (!maintained && showNoInternetWhenDontMatchCase);
  GroupNoInternet->SetActive(offline);
  GroupMaintain->SetActive(maintained);
  if (backgroundObject) backgroundObject->SetActive(offline || maintained);
}
