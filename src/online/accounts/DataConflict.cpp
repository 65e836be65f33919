// DataConflict.cpp: finds out which of two progresses goes on.
#include "online/accounts/DataConflict.h"

#include "framework/menus/BaseMenu.h"
#include "menus/greeting/NewsPopups.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/RestartGamePopup.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/Belongings.h"
#include "online/accounts/ChosenProgress.h"
#include "online/accounts/QuietHome.h"
#include "online/accounts/SyncDataPopup.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(DataConflict)

void DataConflict::OnEnable() {
  Listen(OnlineManager::EventOnConflictData, &DataConflict::Settle);
  Listen(AuthenManager::EventOnUserTypeChanged, &DataConflict::Withdraw);
}

// ---- When

void DataConflict::Settle() {
  if (!settling) settling = StartRoutine(CRSettle());
}

// The player has signed in or out: what the open windows ask was about another account's copy.
void DataConflict::Withdraw() {
  for (const char* asking : {SyncDataPopup::identifier, RestartGamePopup::identifier}) BaseMenu::Hide(asking);
}

bool DataConflict::IsDue() {
  if (!IsConflictDataServer()) return false;
  const bool isServerSlow = I->isRetrying || (I->wait && I->wait->IsLeft());
  return !isServerSlow && IsHomeQuiet();
}

bool DataConflict::IsAsking() {
  return BaseMenu::IsShow(SyncDataPopup::identifier) || BaseMenu::IsShow(RestartGamePopup::identifier);
}

// ---- Settling

Routine DataConflict::CRSettle() {
  co_await NextFrame();  // The request that has found the difference ends its own work first.
  auto outcome = eOutcome::StillOpen;
  while (outcome == eOutcome::StillOpen) {
    const bool isDifferent = co_await FindNewest();
    if (!isDifferent) co_return;
    if (IsHomeQuiet()) outcome = co_await Decide();
  }
}

Task<bool> DataConflict::FindNewest() {
  co_await Until(&IsHomeQuiet);
  if (!isRetrying) wait.emplace(ServerWait::Unasked);
  const eBackup compared = co_await AccountCopy::I->GetProfileBackup();
  wait.reset();
  isRetrying = compared == eBackup::Failed && OnlineManager::CanRequestSocialAPI();
  co_return compared == eBackup::Conflict;
}

Task<DataConflict::eOutcome> DataConflict::Decide() {
  const AccountCopy& copy = *AccountCopy::I;
  if (copy.IsBackupAgreed()) co_return eOutcome::Settled;
  if (copy.IsOfNewerGame()) {
    co_await NewVersionPopup::Ask();
    co_return eOutcome::Settled;
  }
  switch (copy.State()) {
    case eCopyState::Agreed:  // The server only has to hear that this device agrees with the copy.
      AuthenManager::I->SyncData(eChoice::Cloud, eChosenBy::Game);
      co_return eOutcome::Settled;
    case eCopyState::Ahead: AuthenManager::I->SyncData(eChoice::Device, eChosenBy::Game); co_return eOutcome::Settled;
    case eCopyState::Behind: {
      co_await TakeCloud();
      co_return eOutcome::StillOpen;
    }
    case eCopyState::Apart: {
      const eOutcome outcome = co_await LetPlayerChoose();
      co_return outcome;
    }
    default: co_return eOutcome::StillOpen;  // The copy isn't known any more, so the server is asked again.
  }
}

Task<DataConflict::eOutcome> DataConflict::LetPlayerChoose() {
  constexpr double PAUSE = 5;  // seconds, before a player who hasn't chosen is asked again
  const std::string account = AuthenManager::I->GetSocialId();
  const eChoice choice = co_await SyncDataPopup::Ask();
  const bool isOtherAccount = AuthenManager::I->GetSocialId() != account;
  if (isOtherAccount) co_return AuthenManager::I->IsUserGuest() ? eOutcome::Settled : eOutcome::StillOpen;
  if (choice == eChoice::None) co_await RealSeconds(PAUSE);
  if (choice == eChoice::None || !AccountCopy::I->HasCloudData()) co_return eOutcome::StillOpen;
  if (choice == eChoice::Cloud) {
    co_await TakeCloud();
    co_return eOutcome::StillOpen;
  }
  AuthenManager::I->SyncData(eChoice::Device, eChosenBy::Player);
  co_return eOutcome::Settled;
}

// Keeps the copy for the next start, and asks the player for one. It returns only if the player goes on in this run.
Task<> DataConflict::TakeCloud() {
  constexpr double PAUSE_WITH_FULL_DISK = 60;  // seconds
  if (!ChosenProgress::KeepCopy()) {
    MessageMenu::Show(eMessageText::ErrorAPI);
    isRetrying = true;
    co_await RealSeconds(PAUSE_WITH_FULL_DISK);
    co_return;
  }
  ownedWhenAsked = Belongings::OnDevice().Mark();
  co_await BaseMenu::ShowAndWait(RestartGamePopup::identifier, {}, {.isDisableCurPopup = true});
  ownedWhenAsked.reset();
  ChosenProgress::Drop();
}

// The player may end the game now, as the window asks for. But if the player has got something since it opened, as by the
// late answer to a gift code, that would be lost. Then the copy is dropped, and the next run asks the player.
void DataConflict::OnApplicationPause(bool paused) {
  if (!paused || !ownedWhenAsked) return;
  if (Belongings::OnDevice().Mark() != *ownedWhenAsked) ChosenProgress::Drop();
}
