/*
 * Swaps an area's content for a notice while the game server can't be used. Changes in the
 * connection, the server's status or the account's shut-out all end in UpdateUI, which asks for
 * the present state anew instead of relying on what the event reports.
 */
#include "menus/main/AreaMenuOnlineBase.h"

#include "menus/main/MainMenu.h"
#include "online/accounts/AuthenManager.h"
#include "services/server/InternetChecker.h"

// The notice may be missing from a layout, hence its null checks; entries of ContentNetwork are
// used unchecked.
FIELDS_OF(AreaMenuOnlineBase, Optional(ContentNoNetwork), ContentNetwork)

bool AreaMenuOnlineBase::IsServerSilent() { return !ServerStatusChecker::IsServerActive() || AuthenManager::IsShutOut(); }
bool AreaMenuOnlineBase::IsNetworkAvailable() { return InternetChecker::internetStatus() && !IsServerSilent(); }

bool AreaMenuOnlineBase::IsInFront() const {
  // Preload sets isPreloading and only OnHideUI clears it, so a preloaded area doesn't count as in
  // front before it has been hidden once.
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
  if (ContentNoNetwork) ContentNoNetwork->SetActive(false);  // Switched off and on again, the notice plays its entrance anew.
  ShowNotice(!IsNetworkAvailable());
}

void AreaMenuOnlineBase::ShowNotice(bool isShown) {
  if (ContentNoNetwork) ContentNoNetwork->SetActive(isShown);
  for (const Ref<Object>& content : ContentNetwork) content->SetActive(!isShown);
}

void AreaMenuOnlineBase::OnEnable() {
  Listen(InternetChecker::OnInternetStatusChanged, &AreaMenuOnlineBase::OnInternetStatusChanged);
  Listen(ServerStatusChecker::OnStatusChanged, &AreaMenuOnlineBase::OnStatusChanged);
  Listen(AuthenManager::EventOnShutOutChanged, &AreaMenuOnlineBase::OnInternetStatusChanged);
}

void AreaMenuOnlineBase::OnInternetStatusChanged() { UpdateUI(true); }
void AreaMenuOnlineBase::OnStatusChanged(eServerStatusType before, eServerStatusType now) {
  // An unchanged status must not restart the notice's entrance.
  if (before != now) UpdateUI(true);
}
