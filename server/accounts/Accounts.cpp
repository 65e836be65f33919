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
  world.calls.Add("POST", "/user-test/register", this, &Accounts::RegisterTester);
}

// ---- Tokens

void Accounts::Identify(Call& call) const {
  const std::string owner = tokens.OwnerOf(call.request.token, Now());
  const json guest = database.One("SELECT id, player FROM account WHERE id = ? AND kind = ?", owner, GUEST);
  if (guest.is_null()) return;
  call.account = guest["id"];
  call.player = guest["player"];
}

std::string Accounts::LinkTo(Transaction& change, const Call& call, const std::string& token) {
  const std::string account = tokens.OwnerOf(token, Now());
  if (token.empty()) throw Refusal{Invalid, "unknown account"};
  // Another device may have logged in since, and this one's token was the oldest. The game then logs in anew.
  if (account.empty()) throw Refusal{Unknown, "unknown account"};
  const bool isThere = database.Has("SELECT id FROM account WHERE id = ? AND kind = ?", account, SIGNED_IN);
  if (!isThere) throw Refusal{Unknown, "the account is gone"};  // the game logs in anew, and learns of it
  change.Run("INSERT OR REPLACE INTO link VALUES(?, ?)", call.account, account);
  return account;
}

bool Accounts::IsGone(const std::string& token) const {
  const std::string account = tokens.OwnerOf(token, Now());
  return !account.empty() && !database.Has("SELECT id FROM account WHERE id = ?", account);
}

json Accounts::LogIn(const std::string& id, eSecret secret) {
  const json account = database.One("SELECT * FROM account WHERE id = ?", id);
  const std::string token = world.NewId(32), created = std::to_string(account["created"].get<int64_t>());
  tokens.Add(token, id, Now());
  const json user = {{"id", id},
                     {"usertype", account["kind"]},
                     {"nonce", account["nonce"]},
                     {"token", secret == eSecret::Told ? account["secret"] : json("")},
                     {"name", account["subject"]},  // "" for a guest
                     {"status", "active"},
                     {"updatedAt", created},
                     {"updatedBy", ""},
                     {"createdAt", created}};
  return {{"data", {{"accessToken", token}, {"user", user}}}};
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
  change.Run("INSERT INTO account(id, kind, secret, nonce, player, created) VALUES(?, ?, ?, ?, ?, ?)", id, GUEST, world.NewId(32),
             world.NewId(), player, Now());
  return LogIn(id, eSecret::Told);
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

// A device proves that it knows the account's secret by a signature: the hash of the secret and the account's nonce. Each
// login changes the nonce, so a signature is good once.
json Accounts::CheckSignature(Transaction& change, const std::string& kind, const Call& call) {
  const std::string id = call.Text("id");
  const json account = database.One("SELECT secret, nonce FROM account WHERE id = ? AND kind = ?", id, kind);
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  const std::string secret = account["secret"], nonce = account["nonce"];
  if (call.Text("sig") != Md5(secret + nonce)) throw Refusal{Invalid, "wrong signature"};
  change.Run("UPDATE account SET nonce = ? WHERE id = ?", world.NewId(), id);
  // Where the account still waits for its first secret word, this user is one of those who may choose it.
  const std::string user = call.request.user.value_or("");
  if (!user.empty())
    change.Run("INSERT OR IGNORE INTO playedby SELECT DISTINCT account, ? FROM playedby WHERE account = ?", user, id);
  return LogIn(id, eSecret::Hidden);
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
