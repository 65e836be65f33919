// HelpRequests.h: messages in a team's chat by which a member asks the others for help, or for a pack of cards.
//
// When enough have helped, the message disappears, and the member gets the goods by mail. For a pack, a member gives cards,
// which lie in the request until then.
#pragma once
#include "Part.h"
#include "chat/ChatLine.h"
#include "chat/HelpRequest.h"

namespace home {

class HelpRequests : public Part {
 public:
  static constexpr int64_t WAIT = 14400;  // seconds between two requests of a player
  static constexpr int64_t CANCEL_WAIT = 900;  // seconds until a request may be taken back
  static constexpr int64_t HELPERS = 5, PACK_HELPERS = 3;  // so many must help, in a team that is large enough

  using Part::Part;

  // ---- What players do

  // A player asks for something. Gives what stands in the message besides its author, or refuses the player who has asked
  // too lately.
  json Begin(Transaction& change, const ChatVisitor& visitor, eMessage kind, const json& wish);
  json Help(Transaction& change, const ChatVisitor& visitor, int64_t id);
  json Cancel(Transaction& change, const ChatVisitor& visitor, int64_t id);
  // A player leaves the room. The player's requests end, and cards that were given for them come back.
  void EndAllOf(Transaction& change, const std::string& room, const std::string& player);
  // Another progress goes on in a player's account. It hasn't paid the cards that lie in the player's requests, so it must
  // not get them back. They are kept for the progress that has paid them, which knows them by the time of the request.
  void KeepCards(Transaction& change, const std::string& player);

  // ---- For the computed members

  std::vector<HelpRequest> AllIn(Transaction& change, const std::string& room);
  int64_t HelpersFor(const std::string& room, eMessage kind);  // so many a new request needs: fewer in a small team
  int64_t AgeOf(const HelpRequest& request) const;  // seconds
  void AddHelper(Transaction& change, HelpRequest& request, const std::string& helper);
  // After somebody has left the team: ends the requests that need more helpers than there are now.
  void EndComplete(Transaction& change, const std::string& room);

 private:
  void Update(Transaction& change, HelpRequest& request);
  bool GiveGoods(Transaction& change, const HelpRequest& request);
  std::string GiveCardsBack(Transaction& change, const HelpRequest& request);
};

}  // namespace home
