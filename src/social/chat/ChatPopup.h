// ChatPopup.h: the player writes a message for the chat.
//
//   const Action<std::string> send = Do(this, [this](const std::string& text) { Say(text); });
//   ChatPopup::Show(send);
#pragma once
#include "framework/menus/BaseMenu.h"

class AvatarItem;
class InputField;
struct TeamFullInfo;

class ChatPopup : public BaseUIMenu {
  FIELDS(ChatPopup)
  static constexpr const char* identifier = "Popup/ChatPopup";
  Ref<AvatarItem> avatarItem;
  Ref<InputField> inputField;

  // `onSend` gets the text. It isn't called if the player writes nothing, or closes the popup.
  static void Show(const Action<std::string>& onSend) { BaseMenu::Show(identifier, {onSend}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnButtonSendClicked();
  void Awake() override;
  void OnEnable() override;

 private:
  void OnMyTeamInfoChanged(const std::optional<TeamFullInfo>& team);
  Routine CRFocus();
  Action<std::string> send;
};
