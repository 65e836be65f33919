// DeleteDataPopup.cpp: asks twice, then deletes the player's data on the servers and on this device.
#include "online/accounts/DeleteDataPopup.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/files/Preferences.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/SettingPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "sales/GameIAP.h"
#include "startup/GameManager.h"

FIELDS_OF(DeleteDataPopup, BoardAgree, ButtonCloseAgree, ToggleAccount, TogglePurchase, ButtonAgreeOn, BoardConfirm, GroupInput,
          GroupFinish, textAccount, textPurchase, textElsewhere, textFinish, textConfirm, InputConfirm, ButtonOkOn, ButtonQuitGame)

void DeleteDataPopup::Awake() {
  textConfirm->SetValue("Word", INPUT_CONFIRM);
  ButtonCloseAgree->AddListener({this, &DeleteDataPopup::HandleSafeChoice}, true);
  ToggleAccount->onChanged.Add(this, &DeleteDataPopup::CheckButtonAgree);
  TogglePurchase->onChanged.Add(this, &DeleteDataPopup::CheckButtonAgree);
  ButtonAgreeOn->AddListener({this, &DeleteDataPopup::ShowConfirmation});
  InputConfirm->onChanged.Add(this, &DeleteDataPopup::CheckInputConfirm);
  ButtonOkOn->AddListener(Do(this, [this] { DeleteData(); }));
  ButtonQuitGame->AddListener(Action<>(&Engine::Quit));
}

void DeleteDataPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  ToggleAccount->Set(false);
  TogglePurchase->Set(false);
  ShowWhatGoes();
  TellIfServerIsMissed();
}

// ---- Asking

// For a player who is signed in, the account's copy on the servers goes as well.
void DeleteDataPopup::ShowWhatGoes() {
  BoardAgree->SetActive(true);
  BoardConfirm->SetActive(false);
  isGuest = AuthenManager::I->IsUserGuest();
  textAccount->SetTerm(isGuest ? "DeleteDataDevice_Name" : "DeleteDataAccount_Name");
  textPurchase->SetTerm(isGuest ? "DeleteDataDevicePurchase_Name" : "DeleteDataPurchase_Name");
  textFinish->SetTerm(isGuest ? "DeleteDataDeviceFinish_Name" : "DeleteDataFinish_Name");
  // A guest reads that the copies of accounts stay. A player with an account reads that the account's other devices keep
  // their levels.
  textElsewhere->SetTerm(isGuest ? "DeleteDataOtherAccount_Name" : "DeleteDataOtherDevices_Name");
  Reset();
}

// The servers' data goes first, so nothing can be deleted without a connection. The player reads that as soon as the window opens.
bool DeleteDataPopup::TellIfServerIsMissed() {
  const bool isMissed = !OnlineManager::I->IsUserIdEmpty() && !DeviceInfo::Online();
  if (isMissed) MessageMenu::Show(eMessageText::ConnectProblem);
  return isMissed;
}

void DeleteDataPopup::ShowConfirmation() {
  if (TellIfServerIsMissed()) return;
  BoardAgree->SetActive(false);
  BoardConfirm->SetActive(true);
  Reset();
}

void DeleteDataPopup::Reset() {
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
  const bool isAllDeleted = GroupFinish->ActiveInTree();
  if (isAllDeleted) return Engine::Quit();
  if (!BoardAgree->ActiveSelf()) return ShowWhatGoes();
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [] { BaseMenu::Show(SettingPopup::identifier); })});
}

// ---- Deleting

// The servers come first. Only this device knows who the player is there, so afterwards nobody could delete that data any
// more.
Task<> DeleteDataPopup::DeleteData() {
  const bool hasSignedInOrOut = AuthenManager::I->IsUserGuest() != isGuest;
  if (hasSignedInOrOut) {  // Now something else would go than the player has agreed to.
    ShowWhatGoes();
    co_return;
  }
  ServerWait wait;
  if (!OnlineManager::I->IsUserIdEmpty()) {
    const bool isDeleted = co_await OnlineManager::I->DeleteProfileBackup();
    if (!isDeleted) {
      co_await AuthenManager::I->ShowFailure();
      co_return;
    }
  }
  // At once, since the player may close the game at any moment. The server has already taken the player out of the team.
  DeleteOnDevice();
  GroupInput->SetActive(false);
  GroupFinish->SetActive(true);
}

void DeleteDataPopup::DeleteOnDevice() {
  GameManager::IsDeleteAllSave = true;
  Preferences::DeleteAll();
  Preferences::Flush();
  SaveGameManager::I->DeleteAll(true);  // All but the store's memory, so that a player who pays for the club is still a member.
  GameIAP::I->KeepOrdersOfOthers();
  Preferences::Flush();  // Once more, since a full disk has room now.
  GameData::I->SetData("");
}
