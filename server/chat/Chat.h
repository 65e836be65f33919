// Chat.h: the rooms in which teams talk, and their messages. Each player also has a room of the support.
//
// Games reach it through ChatSessions. Messages that ask for help are the business of HelpRequests.
#pragma once
#include <set>

#include "accounts/Tokens.h"
#include "chat/ChatSessions.h"
#include "chat/Message.h"

namespace home {

class Chat : public Part {
 public:
  // The support's rooms begin with this, and its messages have it as their author.
  static constexpr const char* SUPPORT = "support";

  explicit Chat(World& world);

  // Answers an event that a game has sent: it joins a room, writes, or asks for older messages.
  json OnEvent(Transaction& change, ChatVisitor& visitor, const std::string& event, const json& data);

  // ---- Messages

  Message Say(Transaction& change, const std::string& room, const std::string& author, eMessage kind, const json& body,
              int64_t time);
  // The support says something, which may also be in a team's room.
  void SayAsSupport(Transaction& change, const std::string& room, json body, int64_t time);
  void Notice(Transaction& change, const std::string& room, eNotice notice, const std::string& player, int level = 0);
  // Games in the room hear that messages have changed. `changes` may have the lists "updateMsgs", "delIds", "delUserMsgs"
  // and "giftUsers".
  void TellChanges(Transaction& change, const std::string& room, const json& changes);
  std::set<std::string> TextsSince(const std::string& room, int64_t time);  // what anybody has written
  // Whether a person in the team has written or asked for help since the player was in the team's room.
  bool HasNews(const std::string& player);
  bool IsAlone(const std::string& room, const std::string& player) const;  // nobody else is in the room now

  // ---- Players who come, go and change

  // The player hears of this, and then nothing more from the room. The player's requests for help end.
  void LeaveRoom(Transaction& change, const std::string& room, const std::string& player);
  // A player goes on as another one, to whom all open rooms and messages belong from now on.
  void Rename(Transaction& change, const std::string& from, const std::string& to);
  // Ends the player's connections on all devices. Those that still play as this player soon connect again.
  void ShutOut(Transaction& change, const std::string& player);
  void Forget(Transaction& change, const std::string& player);  // deletes everything that a player has written

 private:
  json GetToken(Transaction&, Call&);
  json DeleteMessage(Transaction&, Call&);

  json Enter(Transaction& change, ChatVisitor& visitor, const json& data);
  void CorrectTimes(Transaction& change, const std::string& player);
  json PageOf(const std::string& room, const json& asked);
  void NoteRead(Transaction& change, const std::string& player, const std::string& room);

  json PostMessage(Transaction& change, const ChatVisitor& visitor, int kind, const json& said);
  json TextBody(const ChatVisitor& visitor, const json& said);
  json NoticeBody(const ChatVisitor& visitor, const json& said);

  void JoinSupport(Transaction& change, const std::string& from, const std::string& into);

  Tokens tokens{DAY};  // that games join with
};

}  // namespace home
