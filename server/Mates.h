// Mates.h: what the computed members of a team say and do in its room. They tell of their levels, ask for help, give it, and
// answer players.
//
// Nothing happens by itself: whenever somebody looks at a room, they first catch up on all that they would have done since
// the last time. What they have said is written down as messages, so that it stays said.
#pragma once
#include <map>
#include <set>

#include "Part.h"
#include "Player.h"
#include "Talk.h"

namespace home {

struct HelpRequest;

class Mates : public Part {
 public:
  explicit Mates(World& world);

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
    json body;  // the message's, still without its author
  };
  // The computed members of the room that is being tended.
  struct Company {
    std::string room;
    std::vector<Player> mates;      // the one who came first at the front
    bool isAmongFriends = false;  // several people play in the team
  };

  void CatchUp(Transaction& change, const std::string& room);
  std::vector<Answer> TakeDue(Transaction& change, const std::string& room);
  void GiveAnswers(Transaction& change, const Company& company, const std::vector<Answer>& due);
  void TalkAsSupport(Transaction& change, const std::string& room, std::vector<Answer> due);

  // ---- What they do by themselves

  struct Slot;
  void DoWhatWasDue(Transaction& change, const Company& company);
  void Do(Transaction& change, const Company& company, const Slot& slot);
  void SayLine(Transaction& change, const std::string& room, const Player& mate, const Slot& slot);
  void TellLevel(Transaction& change, const std::string& room, const Player& mate, int64_t time);
  void AskForHelp(Transaction& change, const Company& company, const Player& mate, const Slot& slot);
  void BuyForAll(Transaction& change, const Company& company);

  void HelpAll(Transaction& change, const Company& company);
  void HelpWith(Transaction& change, const Company& company, HelpRequest& request);

  std::set<std::string> SaidSince(const std::string& room, int64_t time);

  std::vector<Answer> answers;            // that are still to come
  std::map<std::string, int64_t> tended;  // when they last caught up, by room
};

}  // namespace home
