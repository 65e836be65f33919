#include "online/accounts/SocialLogoutPopup.h"

#include "engine/core/Clock.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/ServerMaintainPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DataConflict.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/transport/ServerStatusChecker.h"

static constexpr double LONGEST_LOGIN = 12;  // seconds: two tries

FIELDS_OF(SocialLogoutPopup, ButtonQuit, ButtonDisconnect, ButtonCancel)

void SocialLogoutPopup::Awake() {
  ButtonQuit->AddListener({this, &SocialLogoutPopup::HandleSafeChoice}, true);
  ButtonCancel->AddListener({this, &SocialLogoutPopup::HandleSafeChoice}, true);
  ButtonDisconnect->AddListener(Do(this, [] { BaseMenu::Hide(identifier, {.onComplete = Action<>([] { Disconnect(); })}); }), true);
}

void SocialLogoutPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

// What the player has reached since the last copy comes along to his other devices.
Task<> SocialLogoutPopup::Disconnect() {
  if (ServerStatusChecker::IsServerMaintain()) {
    ServerMaintainPopup::Show();
    co_return;
  }
  ServerWait wait(ServerWait::MayLeave);  // who leaves it stays signed in, unless he is out already
  double patience = Clock::SinceStart() + LONGEST_LOGIN;
  auto isLoggedIn = [=] { return !AuthenManager::I->IsSocialPending() || Clock::SinceStart() > patience; };
  co_await Until(isLoggedIn);
  OnlineManager::eBackup copied = co_await OnlineManager::I->PostProfileBackup();
  if (copied == OnlineManager::eBackup::Failed && AuthenManager::I->IsSocialPending()) {  // his key had expired
    co_await Until(isLoggedIn);
    copied = co_await OnlineManager::I->PostProfileBackup();
  }
  if (copied == OnlineManager::eBackup::Conflict) {
    // Another device has been quicker. The home settles that; when it leaves him a choice, he makes it before he signs out.
    co_await Until(
        [=] { return DataConflict::IsAsking() || OnlineManager::I->IsBackupAgreed() || Clock::SinceStart() > patience; });
    if (DataConflict::IsAsking()) co_return;
    copied = co_await OnlineManager::I->PostProfileBackup();
  }
  // An account that can't be logged in any more has no copy to wait for.
  bool isLost = OnlineManager::CanRequestAPI() && !AuthenManager::I->IsAuthenedSocial() && !AuthenManager::I->IsSocialPending();
  bool done = copied == OnlineManager::eBackup::Same || isLost;
  if (wait.IsLeft()) co_return;
  if (done) done = co_await AuthenManager::I->CreateGuestByLogoutSocial();
  if (done) MessageMenu::Show(eMessageText::Disconnected);
  else if (!wait.IsLeft()) co_await AuthenManager::I->ShowFailure();
}
