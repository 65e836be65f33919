#include "menus/main/AreaMenuOnlineBase.h"

#include "online/transport/InternetChecker.h"

FIELDS_OF(AreaMenuOnlineBase, Optional(ContentNoNetwork), ContentNetwork)

bool AreaMenuOnlineBase::IsNetworkAvailable() { return InternetChecker::internetStatus && ServerStatusChecker::IsServerActive(); }

void AreaMenuOnlineBase::UpdateUI(bool) {
  bool isAvailable = IsNetworkAvailable();
  if (ContentNoNetwork) {
    ContentNoNetwork->SetActive(false);  // it comes in anew
    ContentNoNetwork->SetActive(!isAvailable);
  }
  for (const Ref<Object>& content : ContentNetwork) content->SetActive(isAvailable);
}

void AreaMenuOnlineBase::OnEnable() {
  InternetChecker::OnInternetStatusChanged.Add(this, &AreaMenuOnlineBase::OnInternetStatusChanged);
  ServerStatusChecker::OnStatusChanged.Add(this, &AreaMenuOnlineBase::OnStatusChanged);
}
void AreaMenuOnlineBase::OnDisable() {
  InternetChecker::OnInternetStatusChanged.Remove(this, &AreaMenuOnlineBase::OnInternetStatusChanged);
  ServerStatusChecker::OnStatusChanged.Remove(this, &AreaMenuOnlineBase::OnStatusChanged);
}

void AreaMenuOnlineBase::OnInternetStatusChanged() { UpdateUI(true); }
void AreaMenuOnlineBase::OnStatusChanged(eServerStatusType before, eServerStatusType now) {
  if (before != now) UpdateUI(true);
}
