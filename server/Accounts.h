// Accounts.h: guests, linked accounts and the cloud copy. An account logs in; it points to a player, to whom team, ranking and
// gifts belong. Devices of one linked account are one player, whichever progress was chosen on them.
#pragma once
#include <deque>

#include "Part.h"

namespace home {

class Accounts : public Part {
 public:
  using Part::Part;
  // Who calls, by his token; the call stays without an account when it is unknown.
  void Identify(Call& call);
  // Whoever knows the copy of his linked account plays on as its player.
  void Settle(Transaction& change, Call& call);
  // Another device has changed the linked copy meanwhile: the game then asks the player which one holds.
  void CheckHash(const Call& call);

  json CreateGuest(Transaction&, Call&);
  json LoginGuest(Transaction&, Call&);
  json LoginTester(Transaction&, Call&);
  json RegisterTester(Transaction&, Call&);
  json SignIn(Call&);
  json CreateSocial(Transaction&, Call&);
  json LoginSocial(Transaction&, Call&);
  json GetNonce(Call&);

  json GetState();
  bool IsClosed() const;  // for maintenance
  json GetCountry(Call&);
  json GetProfile(Call&);
  json PostProfile(Transaction&, Call&);

  // As whose a name is noted that this user has taken. Who runs the server may be called otherwise on the next computer.
  static std::string Taker(const std::string& login, const std::string& owner) { return login == owner ? ITS_OWNER : login; }

  json GetBackup(Transaction&, Call&);
  json PostBackup(Transaction&, Call&);
  json TakeBackup(Transaction&, Call&);
  json DeleteBackup(Transaction&, Call&);

  json ApplyCode(Transaction&, Call&);
  json PostLogs(Transaction&, Call&);

 private:
  static constexpr const char* ITS_OWNER = "its owner";  // no login name has a blank

  void SaveProfile(Transaction& change, const Call& call);
  std::string NewPlayer(Transaction& change);
  void NeedTesters(const Call& call) const;  // refuses, unless this server is a developer's, and he calls
  void CheckDay(Transaction& change, const Call& call, const char* thing);  // refuses who makes account after account
  // The account's, which he may type with other capitals.
  std::string NameOf(const std::string& typed, const Call& call);
  // A name that players sign in with belongs to the machine's user who first took it. Who runs the server gets into all of them, and
  // his own are open to the user who is called so: a child plays at home and on her laptop. Refuses all others so, and who can't be
  // told as a busy server does: his game tries again.
  void CheckName(const std::string& name, const Call& call, eRefusal toOthers);
  void TakeName(Transaction& change, const std::string& name, const Call& call);
  json Login(Transaction& change, const std::string& kind, Call& call);
  json AccountReply(const std::string& id, bool withSecret);
  // The linked account of this token, which the caller's guest belongs to from now on.
  std::string SocialAccount(Transaction& change, const Call& call, const std::string& token);
  // In a name that another user of the machine has taken he can only go on with the progress that is there: two children may be called
  // the same, and who runs the server gets into all names. Who has gone on with it once is the account's player, and may replace it.
  bool MayReplace(const Call& call, const std::string& social);
  enum class eProgress { Caller, Account };  // which one goes on
  void PlayAs(Transaction& change, Call& call, const std::string& social, eProgress goesOn);
  // Its copy; null when there is none that can be read.
  json CopyOf(Transaction& change, const std::string& social);

  struct SignedIn {
    std::string name;
    int64_t until;
  };
  std::map<std::string, std::string> tokens;  // of this run: to the account
  std::map<std::string, std::deque<std::string>> tokensOf;  // an account, the newest last
  std::map<std::string, SignedIn> signedIn;  // identity tokens
};

}  // namespace home
