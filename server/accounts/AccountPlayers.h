// AccountPlayers.h: a player who signs in has played as a guest until then, and goes on as the account's player.
//
// The player of the account's first device becomes the account's player. When a later device joins, the player of its guest is
// left behind: the account's player gets that one's mail and messages, and also the team if the account's player has none.
#pragma once
#include "Part.h"

namespace home {

enum class eProgress { OfCaller, OfAccount };  // which one goes on

class AccountPlayers : public Part {
 public:
  using Part::Part;
  // It is settled which progress goes on: the calling game plays as the player of its account from now on, and so does the rest
  // of this call. Does nothing if that was settled before.
  void PlayAs(Transaction& change, Call& call, eProgress goesOn);
  std::string Of(const std::string& account);  // "" if nobody has played with the account yet

 private:
  void LeaveBehind(Transaction& change, const std::string& former, const std::string& player, eProgress goesOn);
};

}  // namespace home
