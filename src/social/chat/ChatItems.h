// ChatItems.h: the rows of the team's chat for messages and notices. Those for requests are in ChatAskHelpItem.h.
#pragma once
#include "engine/lists/ListView.h"
#include "social/chat/ChatMessages.h"

class AvatarItem;
class Button;
class Label;

class BaseChatItem : public ListRow {
  FIELDS(BaseChatItem)
  std::shared_ptr<ChatItemData> data;

  void SetData(std::shared_ptr<ChatItemData> to);
  void Refresh() override { RefreshCellView(); }
  virtual void RefreshCellView() = 0;
  // The height of a row of this width with this message. Called for the template of the row.
  virtual float HeightOf(const ChatItemData& of, float width) { return object->Size().y; }
};

class ChatMessageItem : public BaseChatItem {
  FIELDS(ChatMessageItem)
  Ref<AvatarItem> avatar;   // none in rows of the player's own messages
  Ref<Label> textUserName;  // the same
  Ref<Label> textMessage, timeText;

  void RefreshCellView() override;
  float HeightOf(const ChatItemData& of, float width) override;
  void OnTap();  // Sends the message again, if it couldn't be sent.
  void Update() override;

 private:
  // What the row shows beside the text.
  int64_t shownMinutes = -1;  // the age; -1: none yet
  ChatItemData::eState shownState{};
};

class ChatNoticeItem : public BaseChatItem {
  FIELDS(ChatNoticeItem)
  Ref<Label> textMsg;
  void RefreshCellView() override;
};

// A member of the team has bought something that brings all others a gift.
class ChatNoticeGiftItem : public BaseChatItem {
  FIELDS(ChatNoticeGiftItem)
  Ref<AvatarItem> avatarItem;  // the buyer, as long as that player is in the team
  Ref<Label> textMsg;
  Ref<Button> btnReceive;      // grey if no gift of this kind waits in the mail
  void RefreshCellView() override;
  void OnReceive();
};
