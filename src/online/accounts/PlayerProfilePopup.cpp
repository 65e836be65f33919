// PlayerProfilePopup.cpp: takes over the new name and picture, and sends them to the server.
#include "online/accounts/PlayerProfilePopup.h"

#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/main/TextValidate.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/OnlineManager.h"
#include "player/GameDataProfile.h"

FIELDS_OF(PlayerProfilePopup, ButtonClose, Avatar, InputUserName, TextSeenName, ButtonSave)

void PlayerProfilePopup::Awake() {
  ButtonClose->AddListener({this, &PlayerProfilePopup::HandleSafeChoice}, true);
  ButtonSave->AddListener({this, &PlayerProfilePopup::OnSave}, true);
  InputUserName->validate = &TextValidate::NameCharacter;
  InputUserName->onEndEdit.Add(this, &PlayerProfilePopup::TrimInput);
  InputUserName->onSubmit.Add(this, &PlayerProfilePopup::OnSave);
}

void PlayerProfilePopup::Show(const AvatarConfigItem& chosen) { BaseMenu::Show(identifier, {chosen}); }

void PlayerProfilePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  const AvatarConfigItem* chosen = initParams.As<AvatarConfigItem>(0);
  // Without a picture passed in, the player's present one is used, so that OnSave writes the same
  // picture back.
  currentAvatarConfig = chosen ? *chosen : GameDataProfile::I->Avatar();
  Avatar->UpdateUI(currentAvatarConfig);
  const GameDataProfile& player = *GameDataProfile::I;
  TextSeenName->SetTerm("ProfileSeenName_Name", {{"Name", player.SeenName()}});
  TextSeenName->SetActive(player.SeenName() != player.UserName());
  // With a picture passed in, the field's text is left alone: refilling it would replace a name
  // that was typed but not saved yet.
  if (chosen) return;
  InputUserName->SetText(player.UserName());
}

void PlayerProfilePopup::TrimInput() { InputUserName->SetText(std::string(Text::Trim(InputUserName->Text()))); }

// The backup follows only once the profile has been posted, and is skipped if that fails.
static Task<> SendProfile() {
  const bool isPosted = co_await OnlineManager::I->PostProfile();
  if (isPosted) OnlineManager::I->PostProfileBackup();
}

void PlayerProfilePopup::OnSave() {
  if (IsClosing()) return;
  // Submit calls this directly, so the text is trimmed here too. Otherwise "Ann " would differ
  // from a saved "Ann" and count as a new name.
  TrimInput();
  const std::string name = InputUserName->Text();
  if (!TextValidate::IsInputTextValid(name, true)) return ButtonSave->PlaySoundButton();  // The name stays, for the player to mend.
  GameDataProfile& profile = *GameDataProfile::I;
  // This must come before SetUserName, after which both names would be equal. With a count of 2, a
  // new name makes it 3, while a new picture alone leaves it at 2. ChosenProgress::KeepCopy relies
  // on this: a count above the cloud copy's tells it that the player was renamed here.
  if (name != profile.UserName()) profile.SetNumChangeUserName(profile.NumChangeUserName() + 1);
  profile.SetUserName(name);
  profile.SetAvatar(currentAvatarConfig);
  SaveGameManager::I->SaveInPlaceAsync();
  // Nothing awaits this task, so the window closes without waiting for the server's answer.
  SendProfile();
  OnlineManager::EventOnChangePlayerInfo();
  BaseMenu::Hide(identifier);
}

void PlayerProfilePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
