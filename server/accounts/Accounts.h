// Accounts.h: finds the account and the player behind each call. There are two kinds of accounts:
//
//   guest    each game has one, and makes all its calls as that one
//   google   the account of a player who has signed in: see SignIn.h. Several devices may share it
//
// Each account has a player of its own, to whom team, ranking and mail belong. A game logs in its guest first, and gets a token
// for its calls. Then it logs in the account with the same token. From then on, calls with this token are made for both. They
// play as the account's player as soon as it is settled whose progress goes on: see CloudCopies.h.
//
// A device logs in with a key that only this device knows. Each sign-in has a key of its own. A key ends when the player signs
// out on its device, and all keys of an account end with a new secret word. The next call is refused then, the account's next
// login hears "signed out", and the game is its guest again.
#pragma once
#include "Part.h"
#include "accounts/Tokens.h"

namespace home {

class Accounts : public Part {
 public:
  explicit Accounts(World& world);

  // Finds the calling game by its login token. If the token is unknown, or a key behind it has ended, the call stays without an
  // account.
  void Identify(Call& call) const;
  void GivePlayer(Transaction& change, Call& call);  // if the calling guest has none yet

  // The signed-in account whose login has brought this token. Games from before 2 January 2027 show only here that they have
  // signed in. Refuses a key that has ended: the game then logs in anew, and learns why that fails.
  std::string SignedInWith(Call& call, const std::string& accessToken) const;
  void Settle(Transaction& change, Call& call);  // From now on the game plays as the player of its account.
  void LeaveAccount(Transaction& change, const Call& call);  // The calling game is its guest again.

  bool IsGone(const std::string& token) const;  // the token is known, but its account was deleted

  // Gives the answer with a new key, which nobody hears again. `call` comes from the game that gets it.
  [[nodiscard]] json LogInNewDevice(Transaction& change, const Call& call, const std::string& account);
  void EndAllKeys(Transaction& change, const std::string& account);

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
  json SignOut(Transaction&, Call&);
  void TellOfFullDay(const std::string& user);
  std::map<std::string, int64_t> toldDays;  // by user: the last day on which the administrator heard of a reached limit

  // ---- Keys
  json Find(const std::string& key) const;  // its row and its account's; null if the key is unknown or has ended
  std::string KeyOfSignature(Transaction& change, const std::string& kind, const Call& call);
  void Remember(Transaction& change, const Call& call, const std::string& key);
  void EndUnusedKeys(Transaction& change, const std::string& account);
  void EndUnlessShared(Transaction& change, const std::string& key);

  enum class eKey { Told, Hidden };  // a device hears its key once
  json LogIn(const std::string& account, const std::string& key, eKey told);

  static constexpr size_t MOST_OF_KEY = 20;
  Tokens tokens{Tokens::FOREVER, MOST_OF_KEY};  // of this run; each belongs to a key
  static constexpr int64_t NONCE_LIFE = 600;  // seconds
  static constexpr size_t MOST_NONCES = 100;  // of an account
  Tokens nonces{NONCE_LIFE, MOST_NONCES};  // that games have asked for, by accounts
};

}  // namespace home
