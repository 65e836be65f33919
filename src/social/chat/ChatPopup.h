// ChatPopup.h: the player writes a message for the chat.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class AvatarItem;
class InputField;
struct TeamFullInfo;

class ChatPopup : public BaseUIMenu {
  FIELDS(ChatPopup)
  static constexpr const char* identifier = "Popup/ChatPopup";
  Ref<AvatarItem> avatarItem;
  Ref<InputField> inputField;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnButtonSendClicked();
  void Awake() override;
  void OnEnable() override;

 private:
  void OnMyTeamInfoChanged(const std::optional<TeamFullInfo>& team);
  Routine CRFocus();
  std::string room;  // the room for which the player writes, even if the page changes meanwhile
};
