// Mates.h: what the computed members of a team say and do in its room. They tell of their levels, ask for help, give it, and
// answer players.
//
// Nothing happens by itself: whenever somebody looks at a room, they first catch up on all that they would have done since the
// last time. What they have said is written down as messages, so that it stays said.
#pragma once
#include <map>
#include <set>

#include "Chat.h"
#include "Players.h"

namespace home {

class Mates : public Part {
 public:
  // The words with which designers say when a line of chat.json fits, such as "morning".
  static const std::map<std::string, bool (*)(const tm&)> MOMENTS;

  using Part::Part;
  // Lets them catch up in a room. If something goes wrong with that, it is printed, and the players go on.
  void Tend(Transaction& change, const std::string& room);
  bool IsTended(const std::string& room) const;  // they have caught up in this very second
  // A player has written something, which one of them may answer. When other people are in the room, they mostly keep quiet.
  // But a player who is in need, or who asks whether people are there, always gets an answer.
  void Consider(const std::string& room, const std::string& player, int64_t id, const json& body);
  // Deletes what they have answered to a player, since they may have used the player's name.
  void Forget(Transaction& change, const std::string& player);

 private:
  struct Answer {
    int64_t asked, due;  // when the player wrote, and when the answer comes
    std::string room;
    json line;  // the message's body, still without its author
  };
  void TendNow(Transaction& change, const std::string& room);
  void Support(Transaction& change, const std::string& room, std::vector<Answer> due);
  void Talk(Transaction& change, const std::string& room, const std::vector<Player>& mates, bool isAmongFriends);
  json FindLine(const std::string& room, int64_t time, uint32_t mix);
  std::vector<json> FindAnswers(const std::string& text);
  json Choose(const std::string& room, const std::vector<json>& fitting, const std::string& name, uint32_t mix);
  std::set<std::string> SaidSince(const std::string& room, int64_t time);
  void Ask(Transaction& change, const std::string& room, const Player& mate, int64_t time, size_t mates, uint32_t mix);
  void TellLevel(Transaction& change, const std::string& room, const Player& mate, int64_t time);
  void BuyForAll(Transaction& change, const std::string& room, const std::vector<Player>& mates);
  void HelpOut(Transaction& change, const std::string& room, const std::vector<Player>& mates, bool isAmongFriends);
  void HelpWith(Transaction& change, const std::string& room, json request, const std::vector<Player>& mates, bool isAmongFriends);

  std::vector<Answer> answers;            // that are still to come
  std::map<std::string, int64_t> tended;  // when they last caught up, by room
};

}  // namespace home
