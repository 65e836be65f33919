#include "accounts/Accounts.h"

#include <openssl/evp.h>

#include <algorithm>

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

// ---- The account and the player of a call

json Accounts::Find(const std::string& key) const {
  return database.One("SELECT token, account, kind, guest, settled, player FROM devicekey JOIN account ON account = id "
                      "WHERE token = ? AND ended = 0",
                      key);
}

void Accounts::Identify(Call& call) const {
  json key = Find(tokens.OwnerOf(call.request.token, Now()));
  if (key.is_null()) return;
  const bool hasShownOnlyGuest = key["kind"] == GUEST;
  const std::string guest = key[hasShownOnlyGuest ? "account" : "guest"];
  const json older = hasShownOnlyGuest ? database.One("SELECT key FROM oldergame WHERE guest = ?", guest) : json();
  const bool isOlderGame = !older.is_null();
  if (isOlderGame) key = Find(older["key"]);
  if (key.is_null()) return;

  call.account = guest;
  const bool isSignedIn = key["kind"] == SIGNED_IN;
  if (isSignedIn) call.signedIn = {key["account"], key["token"], isOlderGame || key["settled"] == 1};
  const bool playsAsGuest = isSignedIn && !call.signedIn.isSettled;
  call.player = playsAsGuest ? database.One("SELECT player FROM account WHERE id = ?", guest)["player"] : key["player"];
}

void Accounts::GivePlayer(Transaction& change, Call& call) {
  if (!call.player.empty()) return;
  call.player = world.players.Add(change);
  change.Run("UPDATE account SET player = ? WHERE id = ?", call.player, call.account);
}

// ---- Signed in

std::string Accounts::SignedInWith(Call& call, const std::string& accessToken) const {
  if (accessToken.empty()) throw Refusal{Invalid, "unknown account"};
  const json key = Find(tokens.OwnerOf(accessToken, Now()));
  if (key.is_null() || key["kind"] != SIGNED_IN) throw Refusal{Unknown, "unknown account"};
  if (key["token"] != call.signedIn.key) call.signedIn = {key["account"], key["token"], false};
  return call.signedIn.account;
}

void Accounts::Settle(Transaction& change, Call& call) {
  const std::string& key = call.signedIn.key;
  call.signedIn.isSettled = true;
  change.Run("UPDATE devicekey SET settled = 1 WHERE token = ?", key);
  const bool isOlderGame = tokens.OwnerOf(call.request.token, Now()) != key;
  if (isOlderGame) change.Run("INSERT OR REPLACE INTO oldergame VALUES(?, ?)", call.account, key);
}

// The guest's game was updated, or signs out. Gives the key with which it has gone on until now; "" if there is none.
static std::string TakeOlderKey(Database& database, Transaction& change, const std::string& guest) {
  const json older = database.One("SELECT key FROM oldergame WHERE guest = ?", guest);
  if (older.is_null()) return "";
  change.Run("DELETE FROM oldergame WHERE guest = ?", guest);
  return older["key"];
}

void Accounts::LeaveAccount(Transaction& change, const Call& call) {
  EndUnlessShared(change, TakeOlderKey(database, change, call.account));
  const std::string key = database.One("SELECT token FROM devicekey WHERE account = ?", call.account)["token"];
  change.Then([this, token = call.request.token, key] { tokens.Add(token, key, Now()); });
}

bool Accounts::IsGone(const std::string& token) const {
  const std::string key = tokens.OwnerOf(token, Now());
  return !key.empty() && !database.Has("SELECT account FROM devicekey WHERE token = ?", key);
}

// The player signs out on the calling device. Somebody may have copied the game's folder, and with it the device's key. So the
// key ends.
json Accounts::SignOut(Transaction& change, Call& call) {
  const std::string token = call.Text("accessToken"), key = tokens.OwnerOf(token, Now());
  const bool isRepeated = call.account.empty() && !key.empty() && Find(key).is_null();
  if (isRepeated) return json::object();
  if (call.account.empty()) throw Refusal{Unknown, "log in first"};
  if (!token.empty() && key.empty()) throw Refusal{Unknown, "unknown account"};
  LeaveAccount(change, call);
  EndUnlessShared(change, key);
  if (!call.signedIn.isSettled) return json::object();
  // The game has played as the account's player. It logs in anew, also if this answer gets lost: its next call is refused.
  world.chat.ShutOut(change, call.player);
  change.Then([this, login = call.request.token] { tokens.Drop(login); });
  return json::object();
}

// ---- Keys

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

// The game has shown this key, so its calls are made for both accounts from now on. Games from before 2 January 2027 don't say
// here which guest they are.
void Accounts::Remember(Transaction& change, const Call& call, const std::string& key) {
  if (call.account.empty()) return;
  change.Run("UPDATE devicekey SET guest = ? WHERE token = ?", call.account, key);
  change.Then([this, token = call.request.token, key] { tokens.Add(token, key, Now()); });
}

json Accounts::LogInNewDevice(Transaction& change, const Call& call, const std::string& account) {
  const std::string key = world.NewId(32);
  const bool isSettled = call.signedIn.isSettled && call.signedIn.account == account;  // this game had another key of the account
  change.Run("INSERT INTO devicekey(token, account, used, settled) VALUES(?, ?, ?, ?)", key, account, Now(), int(isSettled));
  Remember(change, call, key);
  EndUnusedKeys(change, account);
  return LogIn(account, key, eKey::Told);
}

// When an account has too many keys, those end that have been unused for longest.
void Accounts::EndUnusedKeys(Transaction& change, const std::string& account) {
  constexpr int MOST = 50;
  for (const char* sql :
       {"UPDATE devicekey SET ended = 1 WHERE token IN (SELECT token FROM devicekey WHERE account = ? AND ended = 0 "
        "ORDER BY used DESC, rowid DESC LIMIT -1 OFFSET ?)",
        "DELETE FROM devicekey WHERE token IN (SELECT token FROM devicekey WHERE account = ? AND ended = 1 "
        "ORDER BY used DESC, rowid DESC LIMIT -1 OFFSET ?)"})
    change.Run(sql, account, MOST);
}

void Accounts::EndAllKeys(Transaction& change, const std::string& account) {
  change.Run("UPDATE devicekey SET ended = 1 WHERE account = ?", account);
}

void Accounts::EndUnlessShared(Transaction& change, const std::string& key) {
  change.Run("UPDATE devicekey SET ended = 1 WHERE token = ?1 AND NOT EXISTS (SELECT guest FROM oldergame WHERE key = ?1)", key);
}

// ---- Guests

void Accounts::CountNew(Transaction& change, const Call& call, const char* kind) {
  if (!call.request.user) return;  // Tests call without a user: nothing is counted then.
  if (world.limits.Count(change, call.Person(), kind)) return;
  TellOfFullDay(*call.request.user);
  throw Refusal{TooEarly, "too many accounts for a day"};
}

// A class that shares one user name reaches the limit in its first lesson, if the server doesn't know how many they are. Nobody
// can join then. Games ask again every few seconds, so the administrator is told once a day.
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
  const std::string id = world.NewId(), key = world.NewId(32);
  change.Run("INSERT INTO account(id, kind, nonce, player, created) VALUES(?, ?, ?, '', ?)", id, GUEST, world.NewId(), Now());
  change.Run("INSERT INTO devicekey(token, account, used) VALUES(?, ?, ?)", key, id, Now());
  return LogIn(id, key, eKey::Told);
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

// A device proves that it has one of the account's keys by a signature: the hash of the key and of a nonce, which is good once. The
// account's last login has brought a nonce. If another device has used that up, the game asks for one of its own.
std::string Accounts::KeyOfSignature(Transaction& change, const std::string& kind, const Call& call) {
  const std::string id = call.Text("id"), signature = call.Text("sig");
  const json account = database.One("SELECT nonce FROM account WHERE id = ? AND kind = ?", id, kind);
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  std::vector<std::string> goodNonces = nonces.Of(id, Now());
  goodNonces.push_back(account["nonce"]);
  for (const json& row : database.Rows("SELECT token, ended FROM devicekey WHERE account = ?", id)) {
    const std::string key = row["token"];
    const auto nonce = std::ranges::find_if(goodNonces, [&](const std::string& each) { return signature == Md5(key + each); });
    if (nonce == goodNonces.end()) continue;
    if (row["ended"] == 1) throw Refusal{NotThere, "signed out"};
    nonces.Drop(*nonce);
    change.Run("UPDATE account SET nonce = ? WHERE id = ?", world.NewId(), id);
    change.Run("UPDATE devicekey SET used = ? WHERE token = ?", Now(), key);
    return key;
  }
  throw Refusal{Invalid, "wrong signature"};
}

json Accounts::GetNonce(Transaction&, Call& call) {
  const std::string id = call.Asked("id"), nonce = world.NewId();
  if (!database.Has("SELECT id FROM account WHERE id = ?", id)) throw Refusal{NotThere, "no such account"};
  nonces.Add(nonce, id, Now());
  return {{"nonce", nonce}};
}

json Accounts::LoginGuest(Transaction& change, Call& call) {
  const std::string key = KeyOfSignature(change, GUEST, call), guest = call.Text("id");
  // Where the sign-in of a game from before 2 January 2027 has ended, that game is its guest again.
  change.Run("DELETE FROM oldergame WHERE guest = ? AND key NOT IN (SELECT token FROM devicekey WHERE ended = 0)", guest);
  return LogIn(guest, key, eKey::Hidden);
}

json Accounts::LoginSignedIn(Transaction& change, Call& call) {
  const std::string key = KeyOfSignature(change, SIGNED_IN, call), account = call.Text("id");
  const json older = database.One("SELECT key FROM oldergame WHERE guest = ?", call.account);
  // The game was updated, and may share its key with other devices. It gets one of its own.
  if (!older.is_null() && older["key"] == key) return LogInNewDevice(change, call, account);
  Remember(change, call, key);
  EndUnlessShared(change, TakeOlderKey(database, change, call.account));  // The game has saved its own key by now.
  return LogIn(account, key, eKey::Hidden);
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
  return LoginGuest(change, call);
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
