// SignIn.h: players sign in with the name of their account and its secret word, on as many devices as they like. It does
// what a provider's sign-in does on a phone.
//
// A device signs in once, and gets a key of its own, with which it logs in from then on: see Accounts.h.
#pragma once
#include "Part.h"
#include "accounts/RightWords.h"
#include "accounts/Tokens.h"

namespace home {

class SignIn : public Part {
 public:
  explicit SignIn(World& world);

 private:
  // An account as it is called by a player.
  struct Named {
    std::string id;  // empty: nobody has this name yet
    std::string name;
    std::string maker;  // the computer's user that made the account; empty if unknown
    std::string word;   // what the database keeps of it: see SecretWord.h. Empty if none was chosen yet
  };
  // What a player types to open an account.
  struct Typed {
    std::string account, word;
  };
  enum class eOpens { NewWord, FirstWord, Word };
  Named Find(const std::string& typed);  // by either name: see PlayerSearch.h
  Named Get(const std::string& id);
  std::string Add(Transaction& change, const std::string& name, const Call& call);
  eOpens WhatOpens(const Named& account, const Call& call) const;

  json Answer(Transaction&, Call&);
  json AnswerOlderGame(Transaction& change, const Call& call, const std::string& typed);
  Typed TakeApart(const std::string& typed);
  json Open(Transaction& change, const Call& call, const Typed& typed);
  json ChooseWord(Transaction& change, const Call& call, const Named& account, const std::string& word);
  json CheckWord(Transaction& change, const Call& call, const Named& account, const std::string& word);
  void CountNew(Transaction& change, const Call& call);
  json Welcome(const std::string& account);
  json TakeIdentity(Transaction&, Call&);
  json GiveNewWord(Transaction&, Call&);
  std::string SayableWord();
  void SignOutAll(Transaction& change, const std::string& account);

  static constexpr int64_t LIFE = 600;  // seconds; good for a while, since calls repeat
  Tokens identities{LIFE};  // of accounts whose word was right
  RightWords rightWords;
};

}  // namespace home
