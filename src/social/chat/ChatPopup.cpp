#include "social/chat/ChatPopup.h"

#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/TextValidate.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/TeamManager.h"
#include "player/GameDataProfile.h"
#include "social/chat/TeamMenu_ChatUI.h"
#include "social/chat/service/ChatRoom.h"

FIELDS_OF(ChatPopup, avatarItem, inputField)
METHODS_OF(ChatPopup, HandleSafeChoice, OnButtonSendClicked)

void ChatPopup::Awake() {
  inputField->characterLimit = ChatRoom::LIMIT_MSG_CHAR_COUNT;
  inputField->validate = &TextValidate::ChatCharacter;
  inputField->onSubmit.Add(this, &ChatPopup::OnButtonSendClicked);
}

void ChatPopup::OnEnable() { Listen(TeamManager::OnMyTeamInfoChanged, &ChatPopup::OnMyTeamInfoChanged); }
// Who was removed meanwhile has nobody to write to.
void ChatPopup::OnMyTeamInfoChanged(const std::optional<TeamFullInfo>& team) {
  if (!team) HandleSafeChoice();
}

void ChatPopup::Init(const MenuParams&) {
  inputField->SetText("");
  if (TeamMenu_ChatUI::I) room = TeamMenu_ChatUI::I->Room();
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(GameDataProfile::I->AvatarId()));
  StartRoutine(CRFocus());
}
Routine ChatPopup::CRFocus() {
  co_await RealSeconds(0.1);
  inputField->Focus();
}

void ChatPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// A second tap finds the field empty.
void ChatPopup::OnButtonSendClicked() {
  std::string text(Text::Trim(inputField->Text()));
  inputField->SetText("");
  if (!text.empty() && TeamMenu_ChatUI::I) TeamMenu_ChatUI::I->Say(ProfanityFilter::Mask(text), room);
  BaseMenu::Hide(identifier);
}
