// Accounts.h: finds the account behind each call. There are two kinds of accounts. Each points to a player, and team,
// ranking and mail belong to that player:
//
//   guest    each game has one, and makes all its calls as that one
//   google   the account of a player who has signed in: see SignIn.h. Several devices may share it
//
// An account logs in with a secret that only its device knows, and gets a token for its calls.
#pragma once
#include "Part.h"
#include "accounts/Tokens.h"

namespace home {

class Accounts : public Part {
 public:
  explicit Accounts(World& world);

  // Finds the calling account by its login token. If the token is unknown, the call stays without an account.
  void Identify(Call& call) const;
  // The signed-in account of this token. From now on the calling guest is one of its devices.
  std::string LinkTo(Transaction& change, const Call& call, const std::string& token);

  bool IsGone(const std::string& token) const;  // the token is known, but its account was deleted

  enum class eSecret { Told, Hidden };  // a device hears the secret once
  json LogIn(const std::string& account, eSecret secret);  // gives the answer with a new token

  void NeedDeveloper(const Call& call) const;  // refuses all calls but those of a developer's server by its own user
  // Counts a new account of the calling user, and refuses it if that user has made too many today.
  // `kind` is "guest" or "account".
  void CountNew(Transaction& change, const Call& call, const char* kind);

 private:
  json CreateGuest(Transaction&, Call&);
  json LoginGuest(Transaction&, Call&);
  json LoginTester(Transaction&, Call&);
  json LoginSignedIn(Transaction&, Call&);
  json RegisterTester(Transaction&, Call&);
  json GetNonce(Transaction&, Call&);
  void TellOfFullDay(const std::string& user);
  std::map<std::string, int64_t> toldDays;  // by user: the last day on which the administrator heard of a reached limit
  json CheckSignature(Transaction& change, const std::string& kind, const Call& call);

  static constexpr size_t MOST_OF_ACCOUNT = 20;
  Tokens tokens{Tokens::FOREVER, MOST_OF_ACCOUNT};  // of this run
};

}  // namespace home
