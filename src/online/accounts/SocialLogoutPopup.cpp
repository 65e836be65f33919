#include "online/accounts/SocialLogoutPopup.h"

#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/transport/ServerMaintainPopup.h"
#include "online/transport/ServerStatusChecker.h"
#include "startup/GameManager.h"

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
  OnlineManager::I->UpdateProfile(false);
  co_await OnlineManager::I->PostProfileBackup();
  if (GameManager::IsConflictDataServer) co_return;  // another device has been quicker: he chooses first which progress holds
  bool done = co_await AuthenManager::I->CreateGuestByLogoutSocial();
  if (done) MessageMenu::Show(eMessageText::Disconnected);
  else co_await AuthenManager::I->ShowFailure();
}
