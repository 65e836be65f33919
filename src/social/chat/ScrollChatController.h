// ScrollChatController.h: the messages of one room of the chat, the oldest at the top. New ones grow in, deleted ones shrink away;
// what the player reads stays where it is, and who is at the end stays there. What he writes belongs to its room: where it can't be
// sent it waits there, also while another room is shown.
#pragma once
#include "social/chat/ChatItems.h"

class ScrollChatController : public Component, public IListSource {
  FIELDS(ScrollChatController)
  Ref<ListView> chatScroller;
  Ref<ChatMessageItem> chatMessageItemPf, mineChatMessageItemPf;
  Ref<ChatNoticeItem> chatNoticeItemPf;
  Ref<ChatNoticeGiftItem> chatNoticeGiftItemPf;
  Ref<ChatAskHelpItem> chatAskHelpItemPf;
  Event<> OnEnterLoadMoreMessageZone;  // the player comes near the top

  void ShowRoom(const std::string& name);
  bool HasUnsent(const std::string& inRoom) const;  // something that he has written there

  // ---- From the server
  void ShowNew(const std::vector<ResponseMsgInfo>& messages);  // in place of all
  void ShowMore(const std::vector<ResponseMsgInfo>& messages);  // older ones
  void AddMessage(const ResponseMsgInfo& message);
  void UpdateMessages(const std::vector<ResponseMsgInfo>& messages);
  void DeleteMessages(const std::vector<int>& delIds);
  void DeleteUsersMessages(const std::vector<ClearUserMsgInfo>& users);
  void ClearData();  // but for what could not be sent

  // ---- From the player
  // There at once; marked when it could not be sent. For another room it goes as soon as that is shown and joined.
  void Say(const std::string& text, const std::string& toRoom);
  void SendAgain(std::shared_ptr<ChatItemData> item);
  void Help(std::shared_ptr<ChatItemData> item, Vec3 from);
  static void CancelRequest(int msgId);

  bool IsAtBottom() const;
  int Count() const { return int(chatDataList.size()); }

  int RowCount(ListView*) override { return Count(); }
  float RowSize(ListView*, int index) override { return chatDataList[size_t(index)]->cellSize * chatDataList[size_t(index)]->part; }
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void OnRectChange() override { MeasureAll(); }

 private:
  using Item = std::shared_ptr<ChatItemData>;
  static bool IsUnsent(const Item& item);
  Item Find(int id) const;
  Item MakeItem(const ResponseMsgInfo& message);
  BaseChatItem* TemplateOf(const ChatItemData& item) const;
  void Send(Item item);
  void Reload(bool toEnd);
  void OnScrolled();
  void MeasureAll();  // who reads the newest one stays there, who reads others stays with them
  void RefreshVisible() { chatScroller->RefreshVisible(); }

  std::string room;
  std::vector<Item> chatDataList;
  Map<std::string, std::vector<Item>> unsent;  // of other rooms
  std::vector<Item> listed;  // as the view knows them
  bool isAtLoadingOldMessageZone = false;
  bool wasAtBottom = true;  // before the window has changed …
  Vec2 measured;  // … from this size
  int ownId = 0;  // of texts that the server has not named yet: below 0
};
