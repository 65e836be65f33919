#include "online/accounts/DataConflict.h"

#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/RestartGamePopup.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/FlyPopup.h"
#include "menus/widgets/CoinBar.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ServerWait.h"
#include "online/accounts/SyncDataPopup.h"
#include "online/api/OnlineManager.h"
#include "startup/GameManager.h"
#include "startup/LoadingMenu.h"

FIELDS_OF(DataConflict)

void DataConflict::OnEnable() {
  Listen(OnlineManager::EventOnConflictData, &DataConflict::Settle);
  Listen(AuthenManager::EventOnSyncDataFromCloud, &DataConflict::OnSyncDataFromCloud);
}

void DataConflict::Settle() {
  if (!settling) settling = StartRoutine(CRSettle());
}

// At home, not while something that he has just been given is on its way, nor before a start that he has to make.
static bool CanAsk() {
  BaseUIMenu* menu = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  return menu && menu->UIIdentifier == MainMenu::identifier && !BaseMenu::IsShow(LoadingMenu::identifier) &&
         CoinBar::OnTheWay() == 0 && !FlyPopup::IsAnyShown() && !BaseMenu::IsShow(RestartGamePopup::identifier);
}

Routine DataConflict::CRSettle() {
  co_await NextFrame();  // whoever has found the conflict ends his own work first
  co_await Until(&CanAsk);
  GameManager::IsConflictDataServer = false;
  if (!OnlineManager::I->HasCloudData()) {
    if (BaseMenu::IsShow(SyncDataPopup::identifier)) BaseMenu::Hide(SyncDataPopup::identifier);  // with an older copy
    ServerWait wait;
    OnlineManager::eBackup found = co_await OnlineManager::I->GetProfileBackup();
    if (found != OnlineManager::eBackup::Conflict) co_return;
  }
  OnlineManager::I->UpdateProfile(false);  // he may have played and bought since it was found
  if (OnlineManager::I->IsDataCloudSameAsDevice()) {
    AuthenManager::I->SyncData(true, false);
  } else {
    BaseMenu::PopAllLayer(eUILayer::Popup);
    BaseMenu::Show(SyncDataPopup::identifier);
  }
}

// Much of the game has read the old progress at its start.
void DataConflict::OnSyncDataFromCloud(bool refreshUI) {
  if (refreshUI) BaseMenu::Show(RestartGamePopup::identifier, {}, {.isDisableCurPopup = true});
}
