#include "online/accounts/DataConflict.h"

#include "engine/data/Terms.h"
#include "framework/core/SavedRecords.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MainMenu.h"
#include "menus/main/NewsPopups.h"
#include "menus/popups/FlyPopup.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/popups/RestartGamePopup.h"
#include "menus/popups/YesNoPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/PlayerProgress.h"
#include "online/accounts/SocialLoginPopup.h"
#include "online/accounts/SyncDataPopup.h"
#include "online/api/OnlineManager.h"
#include "startup/GameManager.h"
#include "startup/config/CoinsOnTheWay.h"

FIELDS_OF(DataConflict)

void DataConflict::OnEnable() { Listen(OnlineManager::EventOnConflictData, &DataConflict::Settle); }

void DataConflict::Start() { StartRoutine(CROfferCopy()); }

void DataConflict::Settle() {
  if (!settling) settling = StartRoutine(CRSettle());
}

// At home, not while he sees what he has just bought or claimed, nor before a start that he has to make.
static bool CanAsk() {
  BaseUIMenu* menu = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  return menu && menu->UIIdentifier == MainMenu::identifier && MainMenu::I->IsUncovered() &&
         !BaseMenu::IsShow(LoadingMenu::identifier) && CoinsOnTheWay::OfPlayersOwn() == 0 && !FlyPopup::IsAnyShown() &&
         !BaseMenu::IsShow(RestartGamePopup::identifier);
}

bool DataConflict::IsDue() {
  if (!I || !I->settling || I->hasFailed || (I->wait && I->wait->IsLeft())) return false;
  return CanAsk();
}

Routine DataConflict::CRSettle() {
  co_await NextFrame();  // whoever has found the conflict ends his own work first
  OnlineManager& online = *OnlineManager::I;
  // If he was in a level as the copy came, there may be a newer one.
  for (bool isNewest = online.HasCloudData() && CanAsk(); !isNewest; isNewest = CanAsk()) {
    co_await Until(&CanAsk);
    GameManager::IsConflictDataServer = false;
    if (!hasFailed) wait.emplace(ServerWait::Unasked);
    OnlineManager::eBackup found = co_await online.GetProfileBackup();
    wait.reset();
    hasFailed = found == OnlineManager::eBackup::Failed && OnlineManager::CanRequestSocialAPI();
    if (found == OnlineManager::eBackup::Failed) AuthenManager::I->CompareLater();
    if (found != OnlineManager::eBackup::Conflict) co_return;
  }
  hasFailed = false;
  GameManager::IsConflictDataServer = false;  // also what other answers have told meanwhile
  bool isSignedIn = !online.ProfileHash().empty();  // who does so now can't know who played before
  if (online.IsCopyOfNewerGame()) {
    if (!std::exchange(hasAskedForUpdate, true)) BaseMenu::Show(NewVersionPopup::identifier);
  } else if (isSignedIn && online.IsCopyPutBack() && !online.HasCopyGrown()) {
    AuthenManager::I->SyncData(false, false);  // an old one, from before the last agreement
  } else if (online.IsDataCloudSameAsDevice()) {
    AuthenManager::I->SyncData(true, false);
  } else if (online.OwnsWhatWasAgreed() && !online.IsCopyPutBack()) {
    AuthenManager::I->SyncData(true, true);  // only other devices have played
  } else if (isSignedIn && online.ChoiceOf(true).Mark() == online.Data.AgreedBelongings) {
    AuthenManager::I->SyncData(false, false);  // only this one has
  } else {
    BaseMenu::PopAllLayer(eUILayer::Popup);
    BaseMenu::Show(SyncDataPopup::identifier);
  }
}

// His accounts were in the same file, so he has to sign in again.
Routine DataConflict::CROfferCopy() {
  co_await Until(&CanAsk);
  if (!AuthenManager::I->IsUserGuest()) SavedRecords::SettleLoss();
  if (!SavedRecords::WereLost()) co_return;
  YesNoPopup::Show({.title = Terms::Get("LostSave_Name"),
                    .text = Terms::Get("LostSaveContent_Name"),
                    .yes = "SignIn_Name",
                    .no = "Later_Name",
                    .onYes = Action<>([] { BaseMenu::Show(SocialLoginPopup::identifier); }),
                    .onNo = &SavedRecords::SettleLoss});
}
