// Mates.h: what the computed mates of a team say and do in its room. It is written down, so that it stays said.
#pragma once
#include <map>
#include <set>

#include "Chat.h"
#include "Players.h"

namespace home {

class Mates : public Part {
 public:
  // When a line may be said, by the word that it names for it.
  static const std::map<std::string, bool (*)(const tm&)> MOMENTS;

  using Part::Part;
  // Writes what they have said and done since the last time. Whatever goes wrong with it, the players go on.
  void Tend(Transaction& change, const std::string& room);
  bool IsTended(const std::string& room) const;  // in this very second
  // One of them may answer; players among themselves are not always interrupted. But who is in need, or asks whom he talks to, is told.
  void Consider(const std::string& room, const std::string& player, int64_t id, const json& body);
  void Forget(Transaction& change, const std::string& player);  // what they have answered her, since it calls her by her name

 private:
  struct Answer {
    int64_t asked, due;
    std::string room;
    json line;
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

  std::vector<Answer> answers;
  std::map<std::string, int64_t> tended;
};

}  // namespace home
