// ChatSessions.h: the connections between games and the chat.
//
// A game and the server exchange packets over ordinary HTTP calls. A session begins with GET /socket.io/?transport=polling.
// Each later GET with its `sid` waits until there are packets for the game, and each POST brings some from it. A packet is a
// text; several are joined by \x1e:
//
//   0{"sid":…}   the server's greeting       2, 3   its ping, and the answer       1   the end
//   40/chat,     opens the chat, 41/chat, closes it
//   42/chat,["join",{…}]                     an event with one record; the reply is an event of the same name
//
// What the events mean is the business of Chat.
#pragma once
#include <functional>
#include <map>

#include "Part.h"
#include "chat/ChatLine.h"

namespace home {

class ChatSessions : public Part {
 public:
  using Part::Part;

  // Answers a GET or a POST.
  Reply Answer(const Request& request);
  // What wakes this caller when there is more to say. Null if there is no need to wait.
  std::shared_ptr<std::condition_variable_any> News(const Request& request);

  // Sends an event to all who are in the room now, once the change is kept.
  void Push(Transaction& change, const std::string& room, const char* event, const json& data);

  std::vector<std::string> PlayersIn(const std::string& room) const;
  // A player has joined a room on one more device. Where that makes too many, the player's oldest session ends. `visitor` is
  // that of the new session itself, which doesn't end before the change is kept.
  void OnJoined(Transaction& change, const ChatVisitor& visitor);
  void Leave(const std::string& player, const std::string& room);
  void LeaveAll(const std::string& player);
  void End(const std::string& player);  // ends all sessions of the player
  // A player goes on as another one, and a room under another name.
  void Rename(const std::string& fromPlayer, const std::string& toPlayer, const std::string& fromRoom, const std::string& toRoom);

 private:
  // ---- Beginning and end

  using Condition = std::function<bool(const ChatLine&)>;
  std::string Begin(const Request& request);  // gives the id of a new session
  void EndOldest(const Condition& isMeant);  // the oldest of those that are meant
  void EndOfBusiest(const Condition& isMeant);  // the same, but only among the sessions of the person with the most

  // ---- Packets

  Reply TakeMore(const std::string& sid, ChatLine& line, const Request& request);
  bool TakePackets(ChatLine& line, const Request& request);  // false: there are too many of them
  void TakePacket(ChatLine& line, const std::string& packet);
  void TakeEvent(ChatLine& line, const std::string& text);
  Reply GivePackets(ChatLine& line, const Request& request);
  void HearMates(const std::string& room);

  std::map<std::string, ChatLine> sessions;  // by their ids
  int64_t begun = 0;  // how many sessions there have been
};

}  // namespace home
