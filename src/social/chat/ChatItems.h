// ChatItems.h: the rows of the team's chat: what somebody writes, notices, requests for help and for packs.
#pragma once
#include "engine/ui/ListView.h"
#include "online/records/ChatMsg.h"
#include "online/records/ServerRecords.h"

class AvatarItem;
class Button;
class Image;
class Label;

// A message in the list.
struct ChatItemData {
  enum class eState { Sent, Waiting, Sending, Failed };  // Waiting: until its room is joined
  ResponseMsgInfo info;
  eState state = eState::Sent;  // of the player's own texts, which are there at once
  float cellSize = 0;           // the whole height
  float part = 1;               // of it that is seen: it grows in, or shrinks away
  float hideDelay = 0;          // seconds before it shrinks, while it shows something
  bool isLeaving = false;
  bool isAsked = false;         // the player has helped, and waits for the answer

  // What the message says. One that can't be read says nothing.
  template <class T>
  T Said() const {
    return ReadReply<T>(info.msg).value_or(T());
  }
};

class BaseChatItem : public ListRow {
  FIELDS(BaseChatItem)
  std::shared_ptr<ChatItemData> data;

  void SetData(std::shared_ptr<ChatItemData> to);
  void Refresh() override { RefreshCellView(); }
  virtual void RefreshCellView() = 0;
  // For templates: how high is a row of this width with this in it?
  virtual float HeightOf(const ChatItemData& of, float width) { return object->Size().y; }
};

class ChatMessageItem : public BaseChatItem {
  FIELDS(ChatMessageItem)
  Ref<AvatarItem> avatar;   // of others
  Ref<Label> textUserName;  // of others
  Ref<Label> textMessage, timeText;

  void RefreshCellView() override;
  float HeightOf(const ChatItemData& of, float width) override;
  void OnTap();  // one that could not be sent is sent again
  void Update() override;

 private:
  int64_t minutes = -1;  // its age, as it is shown
};

class ChatNoticeItem : public BaseChatItem {
  FIELDS(ChatNoticeItem)
  Ref<Label> textMsg;
  void RefreshCellView() override;
};

// A mate has bought something that brings a gift for everybody.
class ChatNoticeGiftItem : public BaseChatItem {
  FIELDS(ChatNoticeGiftItem)
  Ref<AvatarItem> avatarItem;  // whoever has bought it, while he is in the team
  Ref<Label> textMsg;
  Ref<Button> btnReceive;      // grey once there is nothing to fetch
  void RefreshCellView() override;
  void OnReceive();
};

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
