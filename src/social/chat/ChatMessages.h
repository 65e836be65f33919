// ChatMessages.h: the messages of the room that the chat shows, the oldest first, and what the player has written but the
// server doesn't have yet. Such a message stays with its room, also while another one is shown.
#pragma once
#include "engine/core/Map.h"
#include "services/messages/ChatMsg.h"
#include "services/messages/ServerRecords.h"

// A message in the list.
struct ChatItemData {
  // The player's own messages stand in the list before they are sent. Waiting: the room isn't joined yet.
  enum class eState { Sent, Waiting, Sending, Failed };
  static constexpr float NOT_MEASURED = -1;

  ResponseMsgInfo info;
  eState state = eState::Sent;
  float cellSize = NOT_MEASURED;  // the height of its row; 0 if it isn't to be seen
  float part = 1;                 // the part of this height that is seen, from 0 to 1, while the row grows or shrinks
  float hideDelay = 0;            // seconds for which a deleted row still stays
  bool isLeaving = false;         // It was deleted, and shrinks.
  bool awaitsAnswer = false;      // The player has helped, and the server is to answer.

  // What the message says, as one of the records in ChatMsg.h. If it can't be read, the record is empty.
  template <class T>
  T Said() const {
    return ReadReply<T>(info.msg).value_or(T());
  }
};

class ChatMessages {
 public:
  using Item = std::shared_ptr<ChatItemData>;
  const std::vector<Item>& Shown() const { return chatDataList; }
  Item Find(int id) const;  // none if it isn't shown

  // ---- Rooms
  const std::string& Room() const { return room; }
  void OpenRoom(const std::string& name);  // At first it has only the player's unsent messages.
  bool HasUnsent(const std::string& inRoom) const;
  void Forget();  // The connection is lost: removes all but the unsent messages, of which none is on its way any more.

  // ---- From the server
  // Shows these instead of the ones before. Unsent messages stay behind them, but one that the server has is dropped.
  void Replace(const std::vector<ResponseMsgInfo>& messages);
  void AddOlder(const std::vector<ResponseMsgInfo>& messages);
  Item Add(const ResponseMsgInfo& message);
  // If this is the player's message that is being sent, it counts as sent now. False if it isn't: then it is to be added.
  [[nodiscard]] bool NoteArrival(const ResponseMsgInfo& message);
  void RemoveLeft();  // those that were deleted, and have shrunk

  // ---- From the player
  Item Write(ResponseMsgInfo message, const std::string& toRoom);
  void MoveToEnd(const Item& item);  // It is the newest message now.

 private:
  std::string room;
  std::vector<Item> chatDataList;              // of the shown room
  Map<std::string, std::vector<Item>> unsent;  // in the other rooms
  int lastOwnId = 0;  // The server gives the ids. Until then the player's own messages have ids below 0.
};
