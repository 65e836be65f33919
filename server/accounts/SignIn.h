// SignIn.h: players sign in with the name of their account and its secret word, on as many devices as they like. It does
// what a provider's sign-in does on a phone.
//
// A device signs in once. From then on it logs in by a secret of its own, which holds whatever becomes of the word, and
// whichever user of this computer calls: see Accounts.h.
#pragma once
#include "Part.h"
#include "accounts/Tokens.h"

namespace home {

class SignIn : public Part {
 public:
  explicit SignIn(World& world);

 private:
  // An account as it is called by a player.
  struct Named {
    enum eState { New, WithoutWord, WithWord };
    eState state = New;
    std::string id, name;
    std::string word;  // what the database keeps of it: see SecretWord.h
  };
  Named Find(const std::string& typed);
  std::string Add(Transaction& change, const std::string& name, const Call& call);
  bool MayChooseWord(const Named& account, const Call& call);

  json Answer(Transaction&, Call&);
  json ChooseWord(Transaction& change, const Call& call, const Named& account, const std::string& word);
  json CheckWord(Transaction& change, const Call& call, const Named& account, const std::string& word);
  json Welcome(const std::string& account);
  json TakeIdentity(Transaction&, Call&);
  json ForgetWord(Transaction&, Call&);

  static constexpr int64_t LIFE = 600;  // seconds; good for a while, since calls repeat
  Tokens identities{LIFE};  // of accounts whose word was right
};

}  // namespace home
