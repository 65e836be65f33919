#include "online/accounts/SocialLogoutPopup.h"

#include "engine/core/Clock.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/transport/ServerMaintainPopup.h"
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
  ServerWait wait;
  double patience = Clock::SinceStart() + LONGEST_LOGIN;
  co_await Until([=] { return !AuthenManager::I->IsSocialPending() || Clock::SinceStart() > patience; });
  OnlineManager::I->UpdateProfile(false);
  OnlineManager::eBackup copied = co_await OnlineManager::I->PostProfileBackup();
  if (copied == OnlineManager::eBackup::Conflict) co_return;  // another device has been quicker: he chooses first which progress holds
  // An account that can't be logged in any more has no copy to wait for.
  bool isLost = OnlineManager::CanRequestAPI() && !AuthenManager::I->IsAuthenedSocial() && !AuthenManager::I->IsSocialPending();
  bool done = copied == OnlineManager::eBackup::Same || isLost;
  if (done) done = co_await AuthenManager::I->CreateGuestByLogoutSocial();
  if (done) MessageMenu::Show(eMessageText::Disconnected);
  else co_await AuthenManager::I->ShowFailure();
}
