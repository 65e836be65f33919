// ScrollChatController.h: the list of messages of one room of the chat, with the oldest at the top. New rows grow in,
// deleted ones shrink away. Whatever changes, the message that the player reads stays in its place, and a player at the end
// of the list stays there.
//
// The player's own messages appear in the list at once, and are sent then. A message that can't be sent stays with its room,
// also while another room is shown.
#pragma once
#include "social/chat/ChatAskHelpItem.h"
#include "social/chat/ChatItems.h"

class ScrollChatController : public Component, public IListSource {
  FIELDS(ScrollChatController)
  Ref<ListView> chatScroller;
  Ref<ChatMessageItem> chatMessageItemPf, mineChatMessageItemPf;
  Ref<ChatNoticeItem> chatNoticeItemPf;
  Ref<ChatNoticeGiftItem> chatNoticeGiftItemPf;
  Ref<ChatAskHelpItem> chatAskHelpItemPf;
  Event<> OnEnterLoadMoreMessageZone;  // The player has scrolled near the top.

  void ShowRoom(const std::string& name);
  bool HasUnsent(const std::string& inRoom) const { return messages.HasUnsent(inRoom); }

  // ---- From the server
  void ShowNew(const std::vector<ResponseMsgInfo>& messages);   // Replaces all messages.
  void ShowMore(const std::vector<ResponseMsgInfo>& messages);  // Adds older ones at the top.
  void AddMessage(const ResponseMsgInfo& message);
  void UpdateMessages(const std::vector<ResponseMsgInfo>& messages);
  void DeleteMessages(const std::vector<int>& delIds);
  void DeleteUsersMessages(const std::vector<ClearUserMsgInfo>& users);
  void ClearData();  // Removes all but the player's unsent messages.

  // ---- From the player
  // A message for another room than the shown one is sent as soon as that is shown and joined.
  void Say(const std::string& text, const std::string& toRoom);
  void SendAgain(std::shared_ptr<ChatItemData> item);
  // Helps with this request. The coins that thank the player fly from this place.
  void Help(std::shared_ptr<ChatItemData> item, Vec3 from);

  bool IsAtBottom() const;
  int Count() const { return int(messages.Shown().size()); }

  int RowCount(ListView*) override { return Count(); }
  float RowSize(ListView*, int index) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void OnRectChange() override { MeasureAll(); }

 private:
  using Item = ChatMessages::Item;
  float HeightOf(const ChatItemData& item) const;
  BaseChatItem* TemplateOf(const ChatItemData& item) const;
  void Send(Item item);
  void OnHelpFailed(Item item);
  void Reload(bool toEnd);
  void ReloadRows();
  void OnScrolled();
  void MeasureAll();
  void RefreshVisible() { chatScroller->RefreshVisible(); }

  ChatMessages messages;
  std::vector<Item> listed;  // the messages as the view shows them, until the next Reload
  bool isAtLoadingOldMessageZone = false;
  Vec2 measured;            // the size of the view for which the rows were measured
  bool wasAtBottom = true;  // The player was at the end of the list while it had that size.
};
