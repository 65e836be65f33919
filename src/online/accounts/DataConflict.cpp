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
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ChosenProgress.h"
#include "online/accounts/CopyState.h"
#include "online/accounts/PlayerProgress.h"
#include "online/accounts/SocialLoginPopup.h"
#include "online/accounts/SyncDataPopup.h"
#include "online/api/OnlineManager.h"
#include "services/ads/AdsManager.h"
#include "startup/GameManager.h"

FIELDS_OF(DataConflict)

void DataConflict::OnEnable() {
  GameManager::IsConflictDataServer = false;
  Listen(OnlineManager::EventOnConflictData, &DataConflict::Settle);
  Listen(AuthenManager::EventOnUserTypeChanged, &DataConflict::Withdraw);
}

void DataConflict::Start() { StartRoutine(CROfferCopy()); }

void DataConflict::Settle() {
  if (!settling) settling = StartRoutine(CRSettle());
}

// Their copy was another account's.
void DataConflict::Withdraw() {
  for (const char* asking : {SyncDataPopup::identifier, RestartGamePopup::identifier}) BaseMenu::Hide(asking);
}

// At home, not while he watches a video or buys something, sees what he has just got, or has to make a new start.
static bool CanDecide() {
  BaseUIMenu* menu = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  return menu && menu->UIIdentifier == MainMenu::identifier && MainMenu::I->IsUncovered() &&
         !BaseMenu::IsShow(LoadingMenu::identifier) && CoinsOnTheWay::OfPlayersOwn() == 0 && !FlyPopup::IsAnyShown() &&
         !AdsManager::I->IsFullscreenAdShowing() && !CanvasManager::IsSystemLoadingScreenShowing() && !DataConflict::IsAsking();
}

bool DataConflict::IsDue() {
  if (!I || !I->settling || I->hasFailed || (I->wait && I->wait->IsLeft())) return false;
  return CanDecide();
}

bool DataConflict::IsAsking() {
  return BaseMenu::IsShow(SyncDataPopup::identifier) || BaseMenu::IsShow(RestartGamePopup::identifier);
}

Routine DataConflict::CRSettle() {
  GameManager::IsConflictDataServer = true;
  co_await NextFrame();  // whoever has found the conflict ends his own work first
  for (bool isOpen = true; isOpen;) {
    isOpen = co_await FindNewest();
    if (isOpen && CanDecide()) isOpen = co_await Decide();
  }
  GameManager::IsConflictDataServer = false;
}

Task<bool> DataConflict::FindNewest() {
  co_await Until(&CanDecide);
  if (!hasFailed) wait.emplace(ServerWait::Unasked);
  OnlineManager::eBackup found = co_await OnlineManager::I->GetProfileBackup();
  wait.reset();
  hasFailed = found == OnlineManager::eBackup::Failed && OnlineManager::CanRequestSocialAPI();
  co_return found == OnlineManager::eBackup::Conflict;
}

Task<bool> DataConflict::Decide() {
  OnlineManager& online = *OnlineManager::I;
  if (online.IsBackupAgreed()) co_return false;
  if (online.IsCopyOfNewerGame()) {
    co_await NewVersionPopup::Ask();
    co_return false;
  }
  const std::string account = AuthenManager::I->GetSocialId();
  const eCopyState state = online.CopyState();
  auto choice = state == eCopyState::Behind ? SyncDataPopup::eChoice::Cloud : SyncDataPopup::eChoice::Device;
  if (state == eCopyState::Apart) choice = co_await SyncDataPopup::Ask();
  if (AuthenManager::I->GetSocialId() != account) co_return !AuthenManager::I->IsUserGuest();
  if (choice == SyncDataPopup::eChoice::None) co_await RealSeconds(5);  // who couldn't leave it is left in peace for a moment
  if (choice == SyncDataPopup::eChoice::None || !online.HasCloudData()) co_return true;
  if (choice == SyncDataPopup::eChoice::Cloud) {
    co_await TakeCloud();
    co_return true;
  }
  AuthenManager::I->SyncData(state == eCopyState::Agreed, state == eCopyState::Apart);
  co_return false;
}

// The next start puts it in place. Whoever comes back from here plays on.
Task<> DataConflict::TakeCloud() {
  constexpr double LONG = 60;  // seconds: a full disk
  if (OnlineManager::I->TakeCloudData()) {
    replaced = OnlineManager::I->DeviceBelongings().Mark();
    co_await BaseMenu::ShowAndWait(RestartGamePopup::identifier, {}, {.isDisableCurPopup = true});
    replaced.clear();
    ChosenProgress::Drop();
  } else {
    MessageMenu::Show(eMessageText::ErrorAPI);
    hasFailed = true;
    co_await RealSeconds(LONG);
  }
}

// The game may end now. If something has come behind the window, as the late answer to a gift code, he is asked anew.
void DataConflict::OnApplicationPause(bool paused) {
  if (paused && !replaced.empty() && OnlineManager::I->DeviceBelongings().Mark() != replaced) ChosenProgress::Drop();
}

// His accounts were in the same file, so he has to sign in again.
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
