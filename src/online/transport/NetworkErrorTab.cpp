#include "online/transport/NetworkErrorTab.h"

#include "online/transport/InternetChecker.h"

FIELDS_OF(NetworkErrorTab, GroupNoInternet, GroupMaintain, Optional(backgroundObject), showNoInternetWhenDontMatchCase)

void NetworkErrorTab::OnEnable() {
  InternetChecker::OnInternetStatusChanged.Add(this, &NetworkErrorTab::Refresh);
  ServerStatusChecker::OnStatusChanged.Add(this, &NetworkErrorTab::OnStatus);
  Refresh();
}
void NetworkErrorTab::OnDisable() {
  InternetChecker::OnInternetStatusChanged.Remove(this, &NetworkErrorTab::Refresh);
  ServerStatusChecker::OnStatusChanged.Remove(this, &NetworkErrorTab::OnStatus);
}

void NetworkErrorTab::OnStatus(eServerStatusType, eServerStatusType now) {
  if (now == eServerStatusType::Maintenance) Refresh();
}

void NetworkErrorTab::Refresh() {
  bool maintained = InternetChecker::internetStatus && ServerStatusChecker::IsServerMaintain();
  bool offline = !InternetChecker::internetStatus || (!maintained && showNoInternetWhenDontMatchCase);
  GroupNoInternet->SetActive(offline);
  GroupMaintain->SetActive(maintained);
  if (backgroundObject) backgroundObject->SetActive(offline || maintained);
}
