// PlayerSearch.h: finds the player whom somebody means by a name. A player with an account has two names: that of the account, and
// the one that others see. People remember either of them.
#pragma once
#include "Part.h"

namespace home {

class PlayerSearch : public Part {
 public:
  using Part::Part;

  // The id of the account that somebody wants to sign in to; "" if there is none. The own name of an account goes before a name that
  // others see.
  std::string AccountCalled(const std::string& typed);

  struct Found {
    std::string player;  // its id; "" if nobody has played with the account yet
    std::string account;  // its id; "" for a guest
    std::string name;  // of the account
    std::string seenAs;  // by others
    int level = 0;
  };
  // The player whom the administrator names in an order: in this member of the call, by either name. If several players fit, the
  // refusal lists them. The administrator then types both names, and the second one comes as the member "seenAs".
  enum class eAmong { Players, Accounts };  // Accounts: guests don't count
  Found InOrder(const Call& call, const char* member, eAmong among);

 private:
  std::vector<Found> All();
};

}  // namespace home
