// MateAnswers.h: what computed players answer when somebody writes in the chat.
//
// An answer comes some seconds after the player's text. Until then it waits here, and is written down as a message when
// somebody looks at the room again: see Mates.h.
#pragma once
#include "Part.h"
#include "chat/Company.h"

namespace home {

class MateAnswers : public Part {
 public:
  using Part::Part;

  // A player has written something, which one of them may answer. When other people are in the room, they mostly keep quiet.
  // But a player who is in need, or who asks whether people are there, always gets an answer. Where no mate is there, the
  // support answers players in need.
  void Consider(const std::string& room, const std::string& player, int64_t id, const json& body);

  // A player has come into the team. One of them says hello.
  void Welcome(const std::string& room, const std::string& player);

  // Write down the answers that have come by now: those of a team's members, and those of the support in its room of one
  // player.
  void Give(Transaction& change, const Company& company);
  void GiveAsSupport(Transaction& change, const std::string& room);

  // Deletes what they have answered to a player, since they may have used the player's name.
  void Forget(Transaction& change, const std::string& player);

 private:
  struct Answer {
    int64_t asked, due;  // when the player wrote, and when the answer comes
    std::string room;
    json body;  // the message's, still without its author
    bool isForNeed = false;  // The player may be in danger.
  };
  std::vector<Answer> TakeDue(Transaction& change, const std::string& room);

  std::vector<Answer> answers;  // that are still to come
};

}  // namespace home
