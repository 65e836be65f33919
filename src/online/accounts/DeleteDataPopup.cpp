#include "online/accounts/DeleteDataPopup.h"

#include "engine/core/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/SettingPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "services/phone/AppStore.h"
#include "shop/sales/GameIAP.h"
#include "startup/GameManager.h"

FIELDS_OF(DeleteDataPopup, BoardAgree, ButtonCloseAgree, ToggleAccount, TogglePurchase, ButtonAgreeOn, BoardConfirm, GroupInput,
          GroupFinish, textAccount, textPurchase, textElsewhere, textFinish, textConfirm, InputConfirm, ButtonOkOn, ButtonQuitGame)

void DeleteDataPopup::Awake() {
  textConfirm->SetValue("Word", INPUT_CONFIRM);
  ButtonCloseAgree->AddListener({this, &DeleteDataPopup::HandleSafeChoice}, true);
  ToggleAccount->onChanged.Add(this, &DeleteDataPopup::CheckButtonAgree);
  TogglePurchase->onChanged.Add(this, &DeleteDataPopup::CheckButtonAgree);
  ButtonAgreeOn->AddListener(Do(this, [this] { ShowBoards(false); }));
  InputConfirm->onChanged.Add(this, &DeleteDataPopup::CheckInputConfirm);
  ButtonOkOn->AddListener(Do(this, [this] { DeleteData(); }));
  ButtonQuitGame->AddListener(Action<>(&Engine::Quit));
}

void DeleteDataPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  ToggleAccount->Set(false);
  TogglePurchase->Set(false);
  ShowBoards(true);
}

// Only a player who is signed in can delete the account's copy on the servers.
void DeleteDataPopup::SayWhatGoes() {
  isGuest = AuthenManager::I->IsUserGuest();
  textAccount->SetTerm(isGuest ? "DeleteDataDevice_Name" : "DeleteDataAccount_Name");
  textPurchase->SetTerm(isGuest ? "DeleteDataDevicePurchase_Name" : "DeleteDataPurchase_Name");
  textFinish->SetTerm(isGuest ? "DeleteDataDeviceFinish_Name" : "DeleteDataFinish_Name");
  // What another account still has stays there. And another device that is signed in to this account keeps its progress, and sends it to the
  // servers again at its next start.
  textElsewhere->SetTerm(isGuest ? "DeleteDataOtherAccount_Name" : "DeleteDataOtherDevices_Name");
}

void DeleteDataPopup::ShowBoards(bool agree) {
  if (agree) SayWhatGoes();
  BoardAgree->SetActive(agree);
  BoardConfirm->SetActive(!agree);
  GroupInput->SetActive(true);
  GroupFinish->SetActive(false);
  InputConfirm->SetText("");
  CheckButtonAgree();
  CheckInputConfirm();
}

void DeleteDataPopup::CheckButtonAgree() {
  ButtonAgreeOn->getButton()->SetInteractable(ToggleAccount->isOn && TogglePurchase->isOn);
}
void DeleteDataPopup::CheckInputConfirm() { ButtonOkOn->getButton()->SetInteractable(InputConfirm->Text() == INPUT_CONFIRM); }

void DeleteDataPopup::HandleSafeChoice() {
  if (GroupFinish->ActiveInTree()) return Engine::Quit();  // there is no way back
  if (!BoardAgree->ActiveSelf()) return ShowBoards(true);
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [] { BaseMenu::Show(SettingPopup::identifier); })});
}

// The servers' copy goes first: once this device has forgotten who the player is, nobody could delete it any more.
Task<> DeleteDataPopup::DeleteData() {
  if (AuthenManager::I->IsUserGuest() != isGuest) {  // signed in or out meanwhile: something else would go than the window has told
    ShowBoards(true);
    co_return;
  }
  ServerWait wait;
  if (!OnlineManager::I->IsUserIdEmpty()) {
    bool deleted = co_await OnlineManager::I->DeleteProfileBackup();
    if (!deleted) {
      co_await AuthenManager::I->ShowFailure();
      co_return;
    }
  }
  if (TeamManager::IsInTeam()) co_await OnlineManager::I->PostLeaveTeam();
  GameManager::IsDeleteAllSave = true;
  Preferences::DeleteAll();
  Preferences::Flush();
  SaveGameManager::I->DeleteAll(false);
  Files::Empty(Files::DataFolder(), AppStore::MEMORY_FILE);  // a player who pays for the club stays a member
  GameIAP::I->KeepOrdersOfOthers();
  GameData::I->SetData("");
  GroupInput->SetActive(false);
  GroupFinish->SetActive(true);
}
