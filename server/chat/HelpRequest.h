// HelpRequest.h: a message by which a member of a team asks the others for help, or for a pack of cards.
//
// It knows who has helped so far, and which cards the member has given for the pack.
#pragma once
#include "chat/Message.h"

namespace home {

struct HelpRequest : Message {
  static constexpr int FIRST_PACK = 10, LAST_PACK = 15;  // packs of cards among the kinds of rewards

  explicit HelpRequest(const nlohmann::json& row);  // throws if the message's body can't be read

  int64_t Needed() const;  // so many must help
  int64_t Helped() const;  // so many have
  bool HasHelped(const std::string& player) const;
  std::vector<std::string> Helpers() const;  // the last one at the back
  void SetNeeded(int64_t needed);
  void AddHelper(const std::string& player);

  bool IsPack() const { return kind == PACK; }
  int Pack() const;  // which one
  std::string Cards() const { return CardsIn("cards"); }  // that were given for it, as "3;4"
  std::string KeptCards() const { return CardsIn("kept"); }  // see HelpRequests::KeepCards

 private:
  std::string CardsIn(const char* list) const;
  void Write();

  nlohmann::json content;  // the message's body
};

}  // namespace home
