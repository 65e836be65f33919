#include "accounts/Accounts.h"

#include <openssl/evp.h>

#include "World.h"

namespace home {

static constexpr const char *GUEST = "guest", *SIGNED_IN = "google";

Accounts::Accounts(World& world) : Part(world) {
  constexpr auto ANYBODY = Calls::eCallers::Anybody;
  world.calls.Add("POST", "/user-guest/create", this, &Accounts::CreateGuest, ANYBODY);
  world.calls.Add("POST", "/user-guest/authenticate", this, &Accounts::LoginGuest, ANYBODY);
  world.calls.Add("POST", "/user-guest/authenticate/test", this, &Accounts::LoginTester, ANYBODY);
  world.calls.Add("GET", "/user-guest/nonce", this, &Accounts::GetNonce, ANYBODY);
  world.calls.Add("POST", "/user-gg/authenticate", this, &Accounts::LoginSignedIn, ANYBODY);
  world.calls.Add("GET", "/user-gg/nonce", this, &Accounts::GetNonce, ANYBODY);
  world.calls.Add("POST", "/home/signout", this, &Accounts::SignOut, ANYBODY);
  world.calls.Add("POST", "/user-test/register", this, &Accounts::RegisterTester);
}

// ---- Tokens

json Accounts::AccountOf(const std::string& token, const char* kind) const {
  return database.One("SELECT id, player FROM account JOIN devicekey ON account = id WHERE token = ? AND ended = 0 AND kind = ?",
                      tokens.OwnerOf(token, Now()), kind);
}

void Accounts::Identify(Call& call) const {
  const json guest = AccountOf(call.request.token, GUEST);
  if (guest.is_null()) return;
  call.account = guest["id"];
  call.player = guest["player"];
}

std::string Accounts::LinkTo(Transaction& change, const Call& call, const std::string& token) {
  if (token.empty()) throw Refusal{Invalid, "unknown account"};
  const json account = AccountOf(token, SIGNED_IN);
  if (account.is_null()) throw Refusal{Unknown, "unknown account"};
  change.Run("INSERT OR REPLACE INTO link VALUES(?, ?)", call.account, account["id"]);
  change.Run("UPDATE devicekey SET guest = ?1 WHERE token = ?2 AND guest <> ?1", call.account, tokens.OwnerOf(token, Now()));
  return account["id"];
}

bool Accounts::IsGone(const std::string& token) const {
  const std::string key = tokens.OwnerOf(token, Now());
  return !key.empty() && !database.Has("SELECT account FROM devicekey WHERE token = ?", key);
}

json Accounts::LogIn(const std::string& id, const std::string& key, eKey told) {
  const json account = database.One("SELECT * FROM account WHERE id = ?", id);
  const std::string token = world.NewId(32), created = std::to_string(account["created"].get<int64_t>());
  tokens.Add(token, key, Now());
  const json user = {{"id", id},
                     {"usertype", account["kind"]},
                     {"nonce", account["nonce"]},
                     {"token", told == eKey::Told ? key : ""},
                     {"name", account["subject"]},  // "" for a guest
                     {"status", "active"},
                     {"updatedAt", created},
                     {"updatedBy", ""},
                     {"createdAt", created}};
  return {{"data", {{"accessToken", token}, {"user", user}}}};
}

// ---- Keys

json Accounts::LogInNewDevice(Transaction& change, const std::string& account) {
  const std::string key = world.NewId(32);
  change.Run("INSERT INTO devicekey(token, account, used) VALUES(?, ?, ?)", key, account, Now());
  EndUnusedKeys(change, account);
  return LogIn(account, key, eKey::Told);
}

// When an account has too many keys, those end that have been unused for longest.
void Accounts::EndUnusedKeys(Transaction& change, const std::string& account) {
  constexpr int MOST = 50;
  for (const json& row : database.Rows("SELECT token, guest FROM devicekey WHERE account = ? AND ended = 0 "
                                       "ORDER BY used DESC, rowid DESC LIMIT -1 OFFSET ?",
                                       account, MOST)) {
    change.Run("UPDATE devicekey SET ended = 1 WHERE token = ?", row["token"]);
    const bool playsAsAccounts = database.Has("SELECT id FROM account WHERE id = ? AND player = "
                                              "(SELECT player FROM account WHERE id = ?)",
                                              row["guest"], account);
    if (playsAsAccounts) world.accountPlayers.BeginAnew(change, row["guest"]);
  }
  change.Run("DELETE FROM devicekey WHERE token IN (SELECT token FROM devicekey WHERE account = ? AND ended = 1 "
             "ORDER BY used DESC, rowid DESC LIMIT -1 OFFSET ?)",
             account, MOST);
}

void Accounts::EndAllKeys(Transaction& change, const std::string& account) {
  change.Run("UPDATE devicekey SET ended = 1 WHERE account = ?", account);
}

void Accounts::LogOut(Transaction& change, const std::string& guest) {
  for (const json& row : database.Rows("SELECT token FROM devicekey WHERE account = ?", guest))
    change.Then([this, key = row["token"].get<std::string>()] { tokens.Forget(key); });
}

// The player signs out on the calling device. Somebody may have copied the game's folder, and with it the device's key and the
// login of its guest. So the key ends here, and the guest is deleted if it plays as the account's player. A guest that has kept a
// player of its own stays.
json Accounts::SignOut(Transaction& change, Call& call) {
  const bool isRepeated = call.account.empty() && IsGone(call.request.token);
  if (isRepeated) return json::object();
  if (call.account.empty()) throw Refusal{Unknown, "log in first"};
  const std::string token = call.Text("accessToken"), key = tokens.OwnerOf(token, Now());
  if (!token.empty() && key.empty()) throw Refusal{Unknown, "unknown account"};
  change.Run("UPDATE devicekey SET ended = 1 WHERE token = ?", key);
  const bool playsAsAccounts = database.Has("SELECT id FROM account JOIN devicekey ON account = id WHERE token = ? AND player = ?",
                                            key, call.player);
  if (playsAsAccounts) DeleteGuest(change, call);
  return json::object();
}

void Accounts::DeleteGuest(Transaction& change, const Call& call) {
  for (const char* sql :
       {"DELETE FROM link WHERE guest = ?", "DELETE FROM devicekey WHERE account = ?", "DELETE FROM account WHERE id = ?"})
    change.Run(sql, call.account);
  world.chat.ShutOut(change, call.player);
}

// ---- Guests

void Accounts::CountNew(Transaction& change, const Call& call, const char* kind) {
  if (!call.request.user) return;  // Tests call without a user: nothing is counted then.
  if (world.limits.Count(change, call.Person(), kind)) return;
  TellOfFullDay(*call.request.user);
  throw Refusal{TooEarly, "too many accounts for a day"};
}

// A class that shares one user name reaches the limit in its first lesson, if the server doesn't know how many they are. Nobody
// can join or sign out then. Games ask again every few seconds, so the administrator is told once a day.
void Accounts::TellOfFullDay(const std::string& user) {
  const int64_t today = Now() / DAY;
  if (std::exchange(toldDays[user], today) == today) return;
  std::fprintf(stderr,
               "%s has made as many players as one person may in a day. If several people share this user name, tell the "
               "server how many: ./serve --people 30\n",
               user.c_str());
}

json Accounts::CreateGuest(Transaction& change, Call& call) {
  CountNew(change, call, GUEST);
  const std::string id = world.NewId(), player = world.players.Add(change);
  change.Run("INSERT INTO account(id, kind, nonce, player, created) VALUES(?, ?, ?, ?, ?)", id, GUEST, world.NewId(), player,
             Now());
  return LogInNewDevice(change, id);
}

// ---- Logging in

static std::string Md5(const std::string& text) {
  constexpr const char* DIGITS = "0123456789abcdef";
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(text.data(), text.size(), digest, &length, EVP_md5(), nullptr);
  std::string hex;
  for (unsigned i = 0; i < length; i++) {
    hex += DIGITS[digest[i] >> 4];
    hex += DIGITS[digest[i] & 15];
  }
  return hex;
}

// A device proves that it has one of the account's keys by a signature: the hash of the key and the account's nonce. Each login
// changes the nonce, so a signature is good once.
json Accounts::CheckSignature(Transaction& change, const std::string& kind, const Call& call) {
  const std::string id = call.Text("id");
  const json account = database.One("SELECT nonce FROM account WHERE id = ? AND kind = ?", id, kind);
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  const std::string nonce = account["nonce"], signature = call.Text("sig");
  for (const json& row : database.Rows("SELECT token, ended FROM devicekey WHERE account = ?", id)) {
    const std::string key = row["token"];
    if (signature != Md5(key + nonce)) continue;
    if (row["ended"] == 1) throw Refusal{NotThere, "signed out"};
    change.Run("UPDATE account SET nonce = ? WHERE id = ?", world.NewId(), id);
    change.Run("UPDATE devicekey SET used = ? WHERE token = ?", Now(), key);
    return LogIn(id, key, eKey::Hidden);
  }
  throw Refusal{Invalid, "wrong signature"};
}

json Accounts::LoginGuest(Transaction& change, Call& call) { return CheckSignature(change, GUEST, call); }
json Accounts::LoginSignedIn(Transaction& change, Call& call) { return CheckSignature(change, SIGNED_IN, call); }

json Accounts::GetNonce(Transaction&, Call& call) {
  const json account = database.One("SELECT nonce FROM account WHERE id = ?", call.Asked("id"));
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  return account;
}

// ---- Testers

void Accounts::NeedDeveloper(const Call& call) const {
  if (!world.IsDeveloper(call.request)) throw Refusal{NotThere, "no such tester"};
}

json Accounts::LoginTester(Transaction& change, Call& call) {
  NeedDeveloper(call);
  const std::string tester = call.Text("testId");  // a device, which may have had several guests
  if (!database.Has("SELECT id FROM account WHERE tester = ?", tester)) throw Refusal{NotThere, "no such tester"};
  const bool isOwn = database.Has("SELECT id FROM account WHERE tester = ? AND id = ?", tester, call.Text("id"));
  if (!isOwn) throw Refusal{NotApproved, "another account's tester"};
  return CheckSignature(change, GUEST, call);
}

json Accounts::RegisterTester(Transaction& change, Call& call) {
  NeedDeveloper(call);
  const std::string id = call.Text("id", 64);
  if (id.empty()) throw Refusal{Invalid, "id"};
  const bool isKnown = database.Has("SELECT id FROM account WHERE tester = ? AND id = ?", id, call.account);
  if (isKnown) throw Refusal{Exists, "known already"};
  change.Run("UPDATE account SET tester = ? WHERE id = ?", id, call.account);
  return json::object();
}

}  // namespace home
