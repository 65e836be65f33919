// CloudCopies.h: the copies of players' progress that the server keeps with their accounts.
//
// Each copy has a hash, which changes with the copy. A game tells the hash of the copy that it knows with every call. So the
// server notices when another device has changed the copy meanwhile.
//
// After a sign-in there may be two progresses, and the player chooses one. The game goes on as the account's player once it has
// uploaded its own, has taken the copy, or has told the copy's hash.
#pragma once
#include "Part.h"

namespace home {

class CloudCopies : public Part {
 public:
  explicit CloudCopies(World& world);

  // Refuses a game that doesn't know the newest copy. It then asks the player which progress holds.
  void CheckHash(const Call& call);
  // A game that has signed in, and knows the newest copy of its account, plays on as that account's player. Without the
  // sign-in, the hash opens nothing.
  void Recognise(Transaction& change, Call& call);

 private:
  json GetCopy(Transaction&, Call&);
  json PostCopy(Transaction&, Call&);
  json TakeCopy(Transaction&, Call&);
  json Read(Transaction& change, const std::string& account);
};

}  // namespace home
