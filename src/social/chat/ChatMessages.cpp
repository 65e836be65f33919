// ChatMessages.cpp: brings the messages of the server and those of the player into one list, in which each stands once.
#include "social/chat/ChatMessages.h"

#include "online/chat/ChatManager.h"

using eState = ChatItemData::eState;

ChatMessages::Item ChatMessages::Find(int id) const {
  const auto item = std::ranges::find(chatDataList, id, [](const Item& each) { return each->info.id; });
  return item == chatDataList.end() ? nullptr : *item;
}

static ChatMessages::Item MakeItem(const ResponseMsgInfo& message) {
  auto item = std::make_shared<ChatItemData>();
  item->info = message;
  return item;
}

// ---- Rooms

// Another player may have written a message before, on this device. The player of now doesn't send that.
static bool IsUnsent(const ChatMessages::Item& item) { return item->state != eState::Sent && ChatManager::IsMyChat(item->info); }

void ChatMessages::OpenRoom(const std::string& name) {
  if (room == name) return;
  Forget();
  unsent[room] = std::exchange(chatDataList, {});
  room = name;
  chatDataList = std::exchange(unsent[room], {});
  std::erase_if(chatDataList, [](const Item& item) { return !IsUnsent(item); });
}

bool ChatMessages::HasUnsent(const std::string& inRoom) const {
  return std::ranges::any_of(inRoom == room ? chatDataList : unsent.Get(inRoom), &IsUnsent);
}

void ChatMessages::Forget() {
  std::erase_if(chatDataList, [](const Item& item) { return !IsUnsent(item); });
  for (const Item& item : chatDataList) item->state = eState::Failed;
}

// ---- From the server

// Is this unsent message the one that the server has? Then only the answer was lost.
static bool IsSame(const ChatItemData& unsent, const ChatItemData& onServer) {
  constexpr int64_t CLOCKS_DIFFER = 5;  // seconds
  const bool isWrittenBefore = unsent.info.createdate <= onServer.info.createdate + CLOCKS_DIFFER;
  return isWrittenBefore && unsent.Said<ChatMsg::MsgChatInfo>().msg == onServer.Said<ChatMsg::MsgChatInfo>().msg;
}

void ChatMessages::Replace(const std::vector<ResponseMsgInfo>& messages) {
  std::vector<Item> unsentHere = std::exchange(chatDataList, {});
  std::erase_if(unsentHere, [](const Item& item) { return item->state == eState::Sent; });
  for (const ResponseMsgInfo& message : messages) {
    const Item item = Add(message);
    if (!ChatManager::IsMyChat(message)) continue;
    // Only one of them: the player may have written the same twice.
    const auto arrived = std::ranges::find_if(unsentHere, [&](const Item& each) { return IsSame(*each, *item); });
    if (arrived != unsentHere.end()) unsentHere.erase(arrived);
  }
  chatDataList.insert(chatDataList.end(), unsentHere.begin(), unsentHere.end());
}

void ChatMessages::AddOlder(const std::vector<ResponseMsgInfo>& messages) {
  std::vector<Item> older;
  for (const ResponseMsgInfo& message : messages)
    if (!Find(message.id)) older.push_back(MakeItem(message));
  chatDataList.insert(chatDataList.begin(), older.begin(), older.end());
}

ChatMessages::Item ChatMessages::Add(const ResponseMsgInfo& message) { return chatDataList.emplace_back(MakeItem(message)); }

bool ChatMessages::NoteArrival(const ResponseMsgInfo& message) {
  const bool isOwnText = ChatManager::IsMyChat(message) && message.type == ChatMsg::MSG_TYPE_CHAT;
  if (!isOwnText) return false;
  // The server takes messages in their order, so it is the first of those that are being sent.
  const auto sent = std::ranges::find(chatDataList, eState::Sending, [](const Item& item) { return item->state; });
  if (sent == chatDataList.end()) return false;
  (*sent)->info = message;
  (*sent)->state = eState::Sent;
  return true;
}

void ChatMessages::RemoveLeft() {
  std::erase_if(chatDataList, [](const Item& item) { return item->isLeaving && item->part <= 0; });
}

// ---- From the player

ChatMessages::Item ChatMessages::Write(ResponseMsgInfo message, const std::string& toRoom) {
  message.id = --lastOwnId;
  const Item item = MakeItem(message);
  item->state = eState::Waiting;
  std::vector<Item>& messages = toRoom == room ? chatDataList : unsent[toRoom];
  messages.push_back(item);
  return item;
}

void ChatMessages::MoveToEnd(const Item& item) {
  std::erase(chatDataList, item);
  chatDataList.push_back(item);
}
