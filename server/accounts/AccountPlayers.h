// AccountPlayers.h: sees to it that all devices of an account play as one player.
//
// The player of the account's first device becomes the account's player. When a later device joins, its former player is
// left behind: the account's player gets that one's mail and messages, and also the team if the account's player has none.
#pragma once
#include "Part.h"

namespace home {

enum class eProgress { OfCaller, OfAccount };  // which one goes on

class AccountPlayers : public Part {
 public:
  using Part::Part;
  // The calling guest plays as the player of this account from now on, and so does the rest of this call.
  void PlayAs(Transaction& change, Call& call, const std::string& account, eProgress goesOn);
  // Gives each guest that plays as `player` a new player of its own, except for the guest `staying`.
  void PartGuests(Transaction& change, const std::string& player, const std::string& staying = "");
  // A guest goes on as a new player, and no longer as that of an account. Its game soon logs in anew, and hears of it.
  void BeginAnew(Transaction& change, const std::string& guest);

 private:
  std::string PlayerOf(Transaction& change, const std::string& account, const std::string& caller);
  void LeaveBehind(Transaction& change, const std::string& former, const std::string& player, eProgress goesOn);
};

}  // namespace home
