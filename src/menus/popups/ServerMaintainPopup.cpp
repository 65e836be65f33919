#include "menus/popups/ServerMaintainPopup.h"

#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "online/accounts/ServerWait.h"
#include "online/api/CustomerSupportHandler.h"
#include "online/transport/ServerStatusChecker.h"

FIELDS_OF(ServerMaintainPopup, ButtonQuit, ButtonHelp, ButtonRetry)

void ServerMaintainPopup::Awake() {
  ButtonQuit->AddListener({this, &ServerMaintainPopup::HandleSafeChoice}, true);
  ButtonRetry->AddListener(Do(this, [this] { StartRoutine(CRRetry()); }), true);
  ButtonHelp->AddListener(Action<>(&CustomerSupportHandler::ShowFAQ));
}

void ServerMaintainPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.callback = callback}); }

// The game asks the servers by itself, every few minutes; this only shows what it has found.
Routine ServerMaintainPopup::CRRetry() {
  {
    ServerWait wait;
    co_await RealSeconds(0.5);
  }
  if (ServerStatusChecker::IsServerActive()) HandleSafeChoice();
}
