// ChatAskHelpItem.h: the row of the team's chat in which a member asks the others for help or for a pack.
#pragma once
#include "social/chat/ChatItems.h"

class Image;

// Others see a button to help, the player can cancel an own request for a pack.
class ChatAskHelpItem : public BaseChatItem {
  FIELDS(ChatAskHelpItem)
  Ref<Image> board, progressFill, packUI;
  Ref<AvatarItem> avatarItem;
  Ref<Label> contentText, progressText;
  Ref<Object> helpOnButton, helpOffButton, cancelButton;

  void RefreshCellView() override;
  void Update() override;
  void OnHelpButtonClicked();
  void OnCancelButtonClicked();

 private:
  bool CanCancel() const;
  bool isMyPack = false;
};
