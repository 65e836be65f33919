// SocialLogoutPopup.cpp: sends the progress to the account's copy, and signs the player out.
#include "online/accounts/SocialLogoutPopup.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/ServerMaintainPopup.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DataConflict.h"
#include "online/accounts/ServerWait.h"
#include "services/server/ServerStatusChecker.h"

static constexpr double LONGEST_LOGIN = 12;  // seconds: two tries

FIELDS_OF(SocialLogoutPopup, ButtonQuit, ButtonDisconnect, ButtonCancel)

void SocialLogoutPopup::Awake() {
  ButtonQuit->AddListener({this, &SocialLogoutPopup::HandleSafeChoice}, true);
  ButtonCancel->AddListener({this, &SocialLogoutPopup::HandleSafeChoice}, true);
  ButtonDisconnect->AddListener(Do(this, [] { BaseMenu::Hide(identifier, {.onComplete = Action<>([] { Disconnect(); })}); }), true);
}

void SocialLogoutPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

// Signs out after the account's copy has got all that the player has reached, so that it comes to the player's other devices.
Task<> SocialLogoutPopup::Disconnect() {
  if (ServerStatusChecker::IsServerMaintain()) {
    ServerMaintainPopup::Show();
    co_return;
  }
  if (!DeviceInfo::Online()) {
    MessageMenu::Show(eMessageText::ConnectProblem);
    co_return;
  }
  ServerWait wait(ServerWait::MayLeave);  // A player who leaves it stays signed in, unless the account has been left already.
  const eBackup sent = co_await SendProgress();
  const bool isSignedOut = AuthenManager::I->IsUserGuest();  // as by a new secret word, which AuthenManager tells the player
  if (DataConflict::IsAsking() || wait.IsLeft() || isSignedOut) co_return;
  const bool canNeverBeSent = sent == eBackup::Refused || AuthenManager::I->IsAccountRefused();
  if (canNeverBeSent) {
    AuthenManager::I->SignOutHere();
    MessageMenu::Show(eMessageText::NotUploaded);
    co_return;
  }
  bool isDone = sent == eBackup::Same;
  if (isDone) isDone = co_await AuthenManager::I->SignOut();
  if (isDone) MessageMenu::Show(eMessageText::Disconnected);
  else if (!wait.IsLeft()) co_await AuthenManager::I->ShowFailure();
}

// Same: the copy has the progress now.
Task<eBackup> SocialLogoutPopup::SendProgress() {
  using enum eBackup;
  const double latest = Clock::SinceStart() + LONGEST_LOGIN;
  auto isLoginOver = [=] { return !AuthenManager::I->IsSocialPending() || Clock::SinceStart() > latest; };
  co_await Until(isLoginOver);
  eBackup sent = co_await AccountCopy::I->PostProfileBackup();

  const bool hasKeyExpired = sent == Failed && AuthenManager::I->IsSocialPending();  // A new login runs already.
  if (hasKeyExpired) {
    co_await Until(isLoginOver);
    sent = co_await AccountCopy::I->PostProfileBackup();
  }
  if (sent == Conflict) {
    // Another device has written since. DataConflict settles that, or asks the player, who then has to choose before signing
    // out.
    co_await Until([=] { return DataConflict::IsAsking() || AccountCopy::I->IsBackupAgreed() || Clock::SinceStart() > latest; });
    if (DataConflict::IsAsking()) co_return Conflict;
    sent = co_await AccountCopy::I->PostProfileBackup();
  }
  co_return sent;
}
