// Accounts.h: finds the account behind each call. There are two kinds of accounts. Each points to a player, and team,
// ranking and mail belong to that player:
//
//   guest    each game has one, and makes all its calls as that one
//   google   the account of a player who has signed in: see SignIn.h. Several devices may share it
//
// A device logs in to an account with a key that only this device knows, and gets a token for its calls. Each sign-in has a key of
// its own. A key ends when the player signs out on its device, and all keys of an account end with a new secret word. The device's
// next login then hears "signed out".
#pragma once
#include "Part.h"
#include "accounts/Tokens.h"

namespace home {

class Accounts : public Part {
 public:
  explicit Accounts(World& world);

  // Finds the calling account by its login token. If the token is unknown, the call stays without an account.
  void Identify(Call& call) const;
  // The signed-in account of this token. From now on the calling guest is one of its devices. Refuses a key that has ended: the game
  // then logs in anew, and learns why that fails.
  std::string LinkTo(Transaction& change, const Call& call, const std::string& token);

  bool IsGone(const std::string& token) const;  // the token is known, but its account was deleted

  // Gives the answer with a new key, which nobody hears again.
  [[nodiscard]] json LogInNewDevice(Transaction& change, const std::string& account);
  void EndAllKeys(Transaction& change, const std::string& account);
  void LogOut(Transaction& change, const std::string& guest);  // its device soon logs in anew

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
  void EndUnusedKeys(Transaction& change, const std::string& account);
  json SignOut(Transaction&, Call&);
  void DeleteGuest(Transaction& change, const Call& call);

  enum class eKey { Told, Hidden };  // a device hears its key once
  json LogIn(const std::string& account, const std::string& key, eKey told);
  json AccountOf(const std::string& token, const char* kind) const;  // its row; null if the token or its key is unknown

  static constexpr size_t MOST_OF_KEY = 20;
  Tokens tokens{Tokens::FOREVER, MOST_OF_KEY};  // of this run; each belongs to a key
};

}  // namespace home
