// DataConflict.cpp: finds out which of two progresses goes on.
#include "online/accounts/DataConflict.h"

#include "config/CoinsOnTheWay.h"
#include "engine/data/Terms.h"
#include "framework/core/SavedRecords.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/main/NewsPopups.h"
#include "menus/popups/FlyPopup.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/popups/RestartGamePopup.h"
#include "menus/popups/YesNoPopup.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/Belongings.h"
#include "online/accounts/ChosenProgress.h"
#include "online/accounts/SocialLoginPopup.h"
#include "online/accounts/SyncDataPopup.h"
#include "online/api/OnlineManager.h"
#include "services/ads/AdsManager.h"

FIELDS_OF(DataConflict)

void DataConflict::OnEnable() {
  Listen(OnlineManager::EventOnConflictData, &DataConflict::Settle);
  Listen(AuthenManager::EventOnUserTypeChanged, &DataConflict::Withdraw);
}

void DataConflict::Start() { StartRoutine(CROfferCopy()); }

// ---- When

void DataConflict::Settle() {
  if (!settling) settling = StartRoutine(CRSettle());
}

// The player has signed in or out: what the open windows ask was about another account's copy.
void DataConflict::Withdraw() {
  for (const char* asking : {SyncDataPopup::identifier, RestartGamePopup::identifier}) BaseMenu::Hide(asking);
}

// The player is at home, and nothing else has begun there.
static bool CanDecide() {
  const BaseUIMenu* menu = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  const bool isAtHome = menu && menu->UIIdentifier == MainMenu::identifier && MainMenu::I->IsUncovered() &&
                        !BaseMenu::IsShow(LoadingMenu::identifier);
  if (!isAtHome) return false;
  const bool isSeeingNewGoods = CoinsOnTheWay::OfPlayersOwn() != 0 || FlyPopup::IsAnyShown();
  const bool isWatchingOrBuying = AdsManager::I->IsFullscreenAdShowing() || CanvasManager::IsSystemLoadingScreenShowing();
  return !isSeeingNewGoods && !isWatchingOrBuying && !DataConflict::IsAsking();
}

bool DataConflict::IsDue() {
  if (!IsConflictDataServer()) return false;
  const bool isServerSlow = I->isRetrying || (I->wait && I->wait->IsLeft());
  return !isServerSlow && CanDecide();
}

bool DataConflict::IsAsking() {
  return BaseMenu::IsShow(SyncDataPopup::identifier) || BaseMenu::IsShow(RestartGamePopup::identifier);
}

// ---- Settling

Routine DataConflict::CRSettle() {
  co_await NextFrame();  // The request that has found the difference ends its own work first.
  bool isToSettle = true;
  while (isToSettle) {
    isToSettle = co_await FindNewest();
    if (isToSettle && CanDecide()) isToSettle = co_await Decide();
  }
}

Task<bool> DataConflict::FindNewest() {
  co_await Until(&CanDecide);
  if (!isRetrying) wait.emplace(ServerWait::Unasked);
  const eBackup compared = co_await AccountCopy::I->GetProfileBackup();
  wait.reset();
  isRetrying = compared == eBackup::Failed && OnlineManager::CanRequestSocialAPI();
  co_return compared == eBackup::Conflict;
}

Task<bool> DataConflict::Decide() {
  const AccountCopy& copy = *AccountCopy::I;
  if (copy.IsBackupAgreed()) co_return false;
  if (copy.IsOfNewerGame()) {
    co_await NewVersionPopup::Ask();
    co_return false;
  }
  switch (copy.State()) {
    case eCopyState::Agreed:  // The server only has to hear that this device agrees with the copy.
      AuthenManager::I->SyncData(eChoice::Cloud, eChosenBy::Game);
      co_return false;
    case eCopyState::Ahead: AuthenManager::I->SyncData(eChoice::Device, eChosenBy::Game); co_return false;
    case eCopyState::Behind: {
      co_await TakeCloud();
      co_return true;
    }
    case eCopyState::Apart: {
      const bool isStillOpen = co_await LetPlayerChoose();
      co_return isStillOpen;
    }
    default: co_return true;  // The copy isn't known any more, so the server is asked again.
  }
}

Task<bool> DataConflict::LetPlayerChoose() {
  constexpr double PAUSE = 5;  // seconds, before a player who hasn't chosen is asked again
  const std::string account = AuthenManager::I->GetSocialId();
  const eChoice choice = co_await SyncDataPopup::Ask();
  const bool isOtherAccount = AuthenManager::I->GetSocialId() != account;
  if (isOtherAccount) co_return !AuthenManager::I->IsUserGuest();
  if (choice == eChoice::None) co_await RealSeconds(PAUSE);
  if (choice == eChoice::None || !AccountCopy::I->HasCloudData()) co_return true;
  if (choice == eChoice::Cloud) {
    co_await TakeCloud();
    co_return true;
  }
  AuthenManager::I->SyncData(eChoice::Device, eChosenBy::Player);
  co_return false;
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
  replaced = Belongings::OnDevice().Mark();
  co_await BaseMenu::ShowAndWait(RestartGamePopup::identifier, {}, {.isDisableCurPopup = true});
  replaced.clear();
  ChosenProgress::Drop();
}

// The player may end the game now, as the window asks for. But if the player has got something since it opened, as by the
// late answer to a gift code, that would be lost. Then the copy is dropped, and the next run asks the player.
void DataConflict::OnApplicationPause(bool paused) {
  if (!paused || replaced.empty()) return;
  if (Belongings::OnDevice().Mark() != replaced) ChosenProgress::Drop();
}

// ---- A lost progress

// The account was saved in the same damaged file, so the player has to sign in again.
Routine DataConflict::CROfferCopy() {
  co_await Until(&CanDecide);
  if (!AuthenManager::I->IsUserGuest()) SavedRecords::SettleLoss();
  if (!SavedRecords::WereLost()) co_return;
  YesNoPopup::Show({.title = Terms::Get("LostSave_Name"),
                    .text = Terms::Get("LostSaveContent_Name"),
                    .yes = "SignIn_Name",
                    .no = "Later_Name",
                    .onYes = Action<>([] { BaseMenu::Show(SocialLoginPopup::identifier); }),
                    .onNo = &SavedRecords::SettleLoss});
}
