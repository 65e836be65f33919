/*
 * Lets the player leave, read the FAQ or ask the server for its state again. A retry that finds
 * the server active leaves by the same way as the quit button, so both hand on the action given to
 * Show.
 */
#include "menus/popups/ServerMaintainPopup.h"

#include "engine/core/DeviceInfo.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/main/MessageMenu.h"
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

// However soon the answer comes, the sign of waiting stays for a moment: it tells the player that something happens.
Routine ServerMaintainPopup::CRRetry() {
  if (!DeviceInfo::Online()) co_return MessageMenu::Show(eMessageText::ConnectProblem);
  constexpr double SHORTEST_WAIT = 0.5;  // seconds
  {
    // The block ends the life of `wait` before the answer is handled, so no message opens while it
    // still exists.
    ServerWait wait(ServerWait::MayLeave);
    co_await RealSeconds(SHORTEST_WAIT);
    co_await ServerStatusChecker::I->GetServerStatus();
  }
  // While the maintenance lasts, neither branch runs and the popup simply stays.
  if (ServerStatusChecker::IsServerActive()) HandleSafeChoice();
  else if (!ServerStatusChecker::IsServerMaintain()) MessageMenu::Show(eMessageText::ConnectProblem);
}
