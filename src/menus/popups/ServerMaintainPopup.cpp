#include "menus/popups/ServerMaintainPopup.h"

#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "online/accounts/ServerWait.h"
#include "online/api/CustomerSupportHandler.h"
#include "services/server/ServerStatusChecker.h"

FIELDS_OF(ServerMaintainPopup, ButtonQuit, ButtonHelp, ButtonRetry)

void ServerMaintainPopup::Awake() {
  ButtonQuit->AddSilentListener({this, &ServerMaintainPopup::HandleSafeChoice});
  ButtonRetry->AddSilentListener(Do(this, [this] { StartRoutine(CRRetry()); }));
  ButtonHelp->AddListener(Action<>(&CustomerSupportHandler::ShowFAQ));
}

void ServerMaintainPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.callback = callback}); }

// Asks no server: the game does so by itself every few minutes, and this shows the latest answer. The short wait tells the
// player that something happens.
Routine ServerMaintainPopup::CRRetry() {
  constexpr double SECONDS_TO_WAIT = 0.5;
  {
    ServerWait wait;
    co_await RealSeconds(SECONDS_TO_WAIT);
  }
  if (ServerStatusChecker::IsServerActive()) HandleSafeChoice();
}
