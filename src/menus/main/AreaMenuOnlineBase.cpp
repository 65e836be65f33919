#include "menus/main/AreaMenuOnlineBase.h"

#include "menus/main/MainMenu.h"
#include "services/server/InternetChecker.h"

FIELDS_OF(AreaMenuOnlineBase, Optional(ContentNoNetwork), ContentNetwork)

bool AreaMenuOnlineBase::IsNetworkAvailable() { return InternetChecker::internetStatus() && ServerStatusChecker::IsServerActive(); }

bool AreaMenuOnlineBase::IsInFront() const {
  return !isPreloading && Running() && MainMenu::I && MainMenu::I->Area(MainMenu::I->CurrentArea()) == this;
}

Task<> AreaMenuOnlineBase::Preload() {
  isPreloading = true;
  co_await AreaMenuBase::Preload();
}
void AreaMenuOnlineBase::OnHideUI() {
  AreaMenuBase::OnHideUI();
  isPreloading = false;
}

void AreaMenuOnlineBase::UpdateUI(bool) {
  const bool isAvailable = IsNetworkAvailable();
  if (ContentNoNetwork) {
    ContentNoNetwork->SetActive(false);  // Switched off and on again, the notice plays its entrance anew.
    ContentNoNetwork->SetActive(!isAvailable);
  }
  for (const Ref<Object>& content : ContentNetwork) content->SetActive(isAvailable);
}

void AreaMenuOnlineBase::OnEnable() {
  Listen(InternetChecker::OnInternetStatusChanged, &AreaMenuOnlineBase::OnInternetStatusChanged);
  Listen(ServerStatusChecker::OnStatusChanged, &AreaMenuOnlineBase::OnStatusChanged);
}

void AreaMenuOnlineBase::OnInternetStatusChanged() { UpdateUI(true); }
void AreaMenuOnlineBase::OnStatusChanged(eServerStatusType before, eServerStatusType now) {
  if (before != now) UpdateUI(true);
}
