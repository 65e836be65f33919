// ChatPopup.cpp: takes what the player writes, and hands it to the chat.
#include "social/chat/ChatPopup.h"

#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "menus/main/TextValidate.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatRoom.h"
#include "player/GameDataProfile.h"

FIELDS_OF(ChatPopup, avatarItem, inputField)
METHODS_OF(ChatPopup, HandleSafeChoice, OnButtonSendClicked)

void ChatPopup::Awake() {
  inputField->characterLimit = ChatRoom::LIMIT_MSG_CHAR_COUNT;
  inputField->validate = &TextValidate::ChatCharacter;
  // Submitting in the field takes the same path as OnButtonSendClicked.
  inputField->onSubmit.Add(this, &ChatPopup::OnButtonSendClicked);
}

void ChatPopup::OnEnable() { Listen(TeamManager::OnMyTeamInfoChanged, &ChatPopup::OnMyTeamInfoChanged); }

void ChatPopup::OnMyTeamInfoChanged(const std::optional<TeamFullInfo>& team) {
  const bool isInNoTeam = !team;  // The captain has removed the player meanwhile.
  // Closes without calling `send`, so a half-written text is dropped.
  if (isInNoTeam) HandleSafeChoice();
}

void ChatPopup::Init(const MenuParams& initParams) {
  // Index 0 is the `onSend` that Show packs as its only parameter, so both places must agree on
  // its type.
  send = initParams.Get<Action<std::string>>(0);
  // HandleSafeChoice closes the popup with the text still in the field, so a dropped draft could
  // otherwise show up again.
  inputField->SetText("");
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(GameDataProfile::I->AvatarId()));
  StartRoutine(CRFocus());
}
Routine ChatPopup::CRFocus() {
  constexpr double UNTIL_POPUP_IS_THERE = 0.1;  // seconds
  co_await RealSeconds(UNTIL_POPUP_IS_THERE);
  inputField->Focus();
}

void ChatPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void ChatPopup::OnButtonSendClicked() {
  // Copied out before the field is cleared. Spaces alone trim to nothing: then the popup closes,
  // and `send` isn't called.
  const std::string text(Text::Trim(inputField->Text()));
  inputField->SetText("");  // A second tap sends nothing.
  if (!text.empty()) send(ProfanityFilter::Mask(text));
  BaseMenu::Hide(identifier);
}
