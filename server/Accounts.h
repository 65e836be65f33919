// Accounts.h: guests, linked accounts and the cloud copy. An account logs in; it points to a player, to whom team, ranking and
// gifts belong. Devices of one linked account are one player, whichever progress was chosen on them.
//
// A player signs in to a linked account by its name and its secret word. From then on that device logs in by a secret of its own, which
// holds whatever becomes of the word, and whichever user of the machine calls.
#pragma once
#include <deque>

#include "Part.h"

namespace home {

class Accounts : public Part {
 public:
  using Part::Part;
  // Finds the calling account by its login token. If the token is unknown, the call stays without an account.
  void Identify(Call& call);
  // A game that knows the newest copy of its linked account plays on as that account's player.
  void Settle(Transaction& change, Call& call);
  // Another device has changed the linked copy meanwhile: the game then asks the player which one holds.
  void CheckHash(const Call& call);

  json CreateGuest(Transaction&, Call&);
  json LoginGuest(Transaction&, Call&);
  json LoginTester(Transaction&, Call&);
  json RegisterTester(Transaction&, Call&);
  json SignIn(Transaction&, Call&);
  json ForgetWord(Transaction&, Call&);
  json CreateSocial(Transaction&, Call&);
  json LoginSocial(Transaction&, Call&);
  json GetNonce(Call&);

  json GetState();
  bool IsClosed() const;  // for maintenance
  json GetCountry(Call&);
  json GetProfile(Call&);
  json PostProfile(Transaction&, Call&);

  json GetBackup(Transaction&, Call&);
  json PostBackup(Transaction&, Call&);
  json TakeBackup(Transaction&, Call&);
  json DeleteBackup(Transaction&, Call&);
  json DeletePlayer(Transaction&, Call&);  // for the server's administrator: the same for a player who is gone

  json ApplyCode(Transaction&, Call&);
  json PostLogs(Transaction&, Call&);

 private:
  void SaveProfile(Transaction& change, const Call& call);
  std::string NewPlayer(Transaction& change);
  void NeedTesters(const Call& call) const;  // refuses, unless the user who runs a developer's server calls
  void CheckDay(Transaction& change, const Call& call, const char* thing);  // refuses a user who makes too many in a day
  // The account with this name, which may be typed with other capitals; null when there is none.
  json FindAccount(const std::string& typed);
  std::string NewAccount(Transaction& change, const std::string& name, const Call& call);
  // An account that is older than secret words gets one from somebody who plays as one of its users.
  bool MayChooseWord(const std::string& account, const Call& call);
  json Login(Transaction& change, const std::string& kind, Call& call);
  json AccountReply(const std::string& id, bool withSecret);
  // The linked account of this token, which the caller's guest belongs to from now on.
  std::string SocialAccount(Transaction& change, const Call& call, const std::string& token);
  enum class eProgress { Caller, Account };  // which one goes on
  void PlayAs(Transaction& change, Call& call, const std::string& social, eProgress goesOn);
  void DeleteAccount(Transaction& change, const std::string& social);
  void DeleteData(Transaction& change, const Call& call);  // everything else that is known of the call's player
  // Its copy; null when there is none that can be read.
  json CopyOf(Transaction& change, const std::string& social);

  struct SignedIn {
    std::string account;
    int64_t until;
  };
  std::map<std::string, std::string> tokens;  // of this run: to the account
  std::map<std::string, std::deque<std::string>> tokensOf;  // an account, the newest last
  std::map<std::string, SignedIn> signedIn;  // identity tokens
};

}  // namespace home
