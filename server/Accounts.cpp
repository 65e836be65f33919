#include "Accounts.h"

#include <openssl/evp.h>

#include "World.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

static constexpr size_t LARGEST_COPY = 256 * 1024;
static constexpr int MOST_LEVELS = 9999;
static constexpr size_t MOST_TOKENS = 10000, MOST_OF_ACCOUNT = 20;
static constexpr size_t MOST_LOGS = 50, LONGEST_LOG = 2000;

static std::string Md5(const std::string& text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(text.data(), text.size(), digest, &length, EVP_md5(), nullptr);
  std::string hex;
  for (unsigned i = 0; i < length; i++) hex += "0123456789abcdef"[digest[i] >> 4], hex += "0123456789abcdef"[digest[i] & 15];
  return hex;
}

// ---- Login

void Accounts::Identify(Call& call) {
  auto token = tokens.find(call.request.token);
  if (token == tokens.end()) return;
  json account = database.One("SELECT id, player FROM account WHERE id = ? AND kind = 'guest'", token->second);
  if (!account.is_null()) call.account = account["id"], call.player = account["player"];
}

json Accounts::AccountReply(const std::string& id, bool withSecret) {
  json account = database.One("SELECT * FROM account WHERE id = ?", id);
  if (tokens.size() > MOST_TOKENS) tokens.clear(), tokensOf.clear();  // whoever is still there logs in again
  std::string token = world.NewId(32), created = std::to_string(account["created"].get<int64_t>());
  tokens[token] = id;
  std::deque<std::string>& own = tokensOf[id];
  own.push_back(token);
  if (own.size() > MOST_OF_ACCOUNT) tokens.erase(own.front()), own.pop_front();
  json user = {{"id", id},
               {"usertype", account["kind"]},
               {"nonce", account["nonce"]},
               {"token", withSecret ? account["secret"] : ""},
               {"status", "active"},
               {"updatedAt", created},
               {"updatedBy", ""},
               {"createdAt", created}};
  return {{"data", {{"accessToken", token}, {"user", user}}}};
}

std::string Accounts::NewPlayer(Transaction& change) {
  std::string player = world.NewId();
  change.Run("INSERT INTO player(id, country) VALUES(?, ?)", player, world.options.country);
  return player;
}

// Where nobody has looked who calls, as in tests, nobody can be meant.
void Accounts::CheckDay(Transaction& change, const Call& call, const char* thing) {
  if (call.request.user && !world.limits.Count(change, call.Person(), thing))
    throw Refusal{TooEarly, "too many accounts for a day"};
}

json Accounts::CreateGuest(Transaction& change, Call& call) {
  CheckDay(change, call, "guest");
  std::string id = world.NewId(), player = NewPlayer(change);
  change.Run("INSERT INTO account(id, kind, secret, nonce, player, created) VALUES(?, 'guest', ?, ?, ?, ?)", id, world.NewId(32),
             world.NewId(), player, Now());
  return AccountReply(id, true);
}

json Accounts::Login(Transaction& change, const std::string& kind, Call& call) {
  std::string id = call.Text("id");
  json account = database.One("SELECT secret, nonce, subject FROM account WHERE id = ? AND kind = ?", id, kind);
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  std::string name = account["subject"], secret = account["secret"], nonce = account["nonce"];
  CheckName(name, call, NotThere);
  if (call.Text("sig") != Md5(secret + nonce)) throw Refusal{Invalid, "wrong signature"};
  change.Run("UPDATE account SET nonce = ? WHERE id = ?", world.NewId(), id);
  if (!name.empty()) TakeName(change, name, call);
  return AccountReply(id, false);
}
json Accounts::LoginGuest(Transaction& change, Call& call) { return Login(change, "guest", call); }
json Accounts::LoginSocial(Transaction& change, Call& call) { return Login(change, "google", call); }

void Accounts::NeedTesters(const Call& call) const {
  if (!world.IsDeveloper(call.request)) throw Refusal{NotThere, "no such tester"};
}

json Accounts::LoginTester(Transaction& change, Call& call) {
  NeedTesters(call);
  std::string tester = call.Text("testId");  // a device, which may have had several guests
  if (!database.Has("SELECT id FROM account WHERE tester = ?", tester)) throw Refusal{NotThere, "no such tester"};
  if (!database.Has("SELECT id FROM account WHERE tester = ? AND id = ?", tester, call.Text("id")))
    throw Refusal{NotApproved, "another account's tester"};
  return Login(change, "guest", call);
}

json Accounts::RegisterTester(Transaction& change, Call& call) {
  NeedTesters(call);
  std::string id = call.Text("id", 64);
  if (id.empty()) throw Refusal{Invalid, "id"};
  bool isKnown = database.Has("SELECT id FROM account WHERE tester = ? AND id = ?", id, call.account);
  if (isKnown) throw Refusal{Exists, "known already"};
  change.Run("UPDATE account SET tester = ? WHERE id = ?", id, call.account);
  return json::object();
}

json Accounts::GetNonce(Call& call) {
  json account = database.One("SELECT nonce FROM account WHERE id = ?", call.Asked("id"));
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  return account;
}

// Accounts that are older than this rule belong to whoever comes first: their devices do so at each start.
void Accounts::CheckName(const std::string& name, const Call& call, eRefusal toOthers) {
  json taken = database.One("SELECT login FROM taken WHERE name = ?", name);
  if (taken.is_null() || world.IsOwner(call.request) || taken["login"] == *call.request.user) return;
  if (call.request.user->empty()) throw Refusal{NotReady, "try again"};
  bool isCalledSo = PlayerText::ToCompare(name) == PlayerText::ToCompare(*call.request.user);
  if (taken["login"] != ITS_OWNER || !isCalledSo) throw Refusal{toOthers, "somebody else's name"};
}
void Accounts::TakeName(Transaction& change, const std::string& name, const Call& call) {
  std::string user = call.request.user.value_or("");
  if (user.empty()) return;
  std::string taker = Taker(user, world.options.owner);
  if (!change.Run("INSERT OR IGNORE INTO taken VALUES(?, ?)", name, taker)) return;
  int64_t names = database.One("SELECT COUNT(*) AS names FROM taken WHERE login = ?", taker)["names"];
  if (!world.limits.MayHaveNames(names)) throw Refusal{TooEarly, "too many accounts"};
}

// As he types it, else his oldest one that differs only in capitals: several may exist.
std::string Accounts::NameOf(const std::string& typed, const Call& call) {
  std::string sought = PlayerText::ToCompare(typed);
  std::string like;
  for (const json& each : database.Rows("SELECT subject FROM account LEFT JOIN taken ON name = subject WHERE kind = 'google' "
                                        "ORDER BY IFNULL(login, ?1) <> ?1, created, account.rowid",
                                        Taker(call.request.user.value_or(""), world.options.owner))) {
    std::string name = each["subject"];
    if (name == typed) return name;
    if (like.empty() && PlayerText::ToCompare(name) == sought) like = name;
  }
  return like.empty() ? typed : like;
}

// What a provider's sign-in does on a phone: an identity token for a name. It stays good for a while, since calls repeat.
json Accounts::SignIn(Call& call) {
  constexpr size_t LETTERS = 60, LARGEST = 4;  // bytes
  std::string typed = call.Text("account", LETTERS * LARGEST);
  if (typed.empty() || Text::Characters(typed).size() > LETTERS) throw Refusal{Invalid, "account"};
  std::string name = NameOf(typed, call);
  CheckName(name, call, Exists);
  std::erase_if(signedIn, [&](const auto& each) { return each.second.until < Now() || signedIn.size() > MOST_TOKENS; });
  std::string token = world.NewId(32);
  signedIn[token] = {name, Now() + 600};
  return {{"idToken", token}};
}

json Accounts::CreateSocial(Transaction& change, Call& call) {
  auto found = signedIn.find(call.Text("idToken"));
  if (found == signedIn.end() || found->second.until < Now()) throw Refusal{Invalid, "unknown identity"};
  const std::string& name = found->second.name;
  CheckName(name, call, Exists);
  TakeName(change, name, call);
  int made = change.Run("INSERT OR IGNORE INTO account(id, kind, secret, nonce, subject, created) VALUES(?, 'google', ?, ?, ?, ?)",
                        world.NewId(), world.NewId(32), world.NewId(), name, Now());
  if (made) CheckDay(change, call, "account");
  return AccountReply(database.One("SELECT id FROM account WHERE subject = ?", name)["id"], true);
}

// ---- Status and profile

json Accounts::GetState() {
  const json& state = world.content.Read("state.json");
  return {{"data", {{"status", state.value("status", "active")}, {"update", state.value("update", 0)}}}};
}

bool Accounts::IsClosed() const { return world.content.Read("state.json").value("status", "") == "maintenance"; }

json Accounts::GetCountry(Call&) {
  std::string country = world.options.isCountryKnown ? world.options.country : "";
  return {{"countryCode", country}, {"country_code", country}, {"country", country}, {"status", "success"}};
}

json Accounts::GetProfile(Call& call) {
  json profile = database.One("SELECT id AS userid, username, avatarId, frameId, country AS countryCode, totalStar, levelMax, "
                              "league FROM player WHERE id = ?",
                              call.player);
  return {{"userData", profile}, {"serverTime", Now()}};
}

void Accounts::CheckHash(const Call& call) {
  if (call.request.hash.empty()) return;
  json copy = database.One("SELECT hash FROM backup WHERE account = (SELECT social FROM link WHERE guest = ?)", call.account);
  if (!copy.is_null() && copy["hash"] != call.request.hash) throw Refusal{NotApproved, "hash not match"};
}

json Accounts::PostProfile(Transaction& change, Call& call) {
  CheckHash(call);
  SaveProfile(change, call);
  return {{"data", {{"notifyMark", world.gifts.NotifyMark(call.player)}}}};
}

// As others see him. His game tells it again and again: what is known already changes nothing, and needs no new copy of the database.
void Accounts::SaveProfile(Transaction& change, const Call& call) {
  std::string name = Words::Trimmed(call.Text("username")), country = call.Text("countryCode");
  if (world.words.IsGoodName(name) &&
      change.Run("UPDATE player SET username = ?1 WHERE id = ?2 AND username <> ?1", name, call.player))
    world.players.OnNamesChanged();
  if (country.size() == 2)
    change.Run("UPDATE player SET country = lower(?1) WHERE id = ?2 AND country <> lower(?1)", country, call.player);
  change.Run(
      "UPDATE player SET avatarId = ?1, frameId = ?2, league = ?3 WHERE id = ?4 AND (avatarId, frameId, league) <> (?1, ?2, ?3)",
      call.Number("avatarId", 0, 9999), call.Number("frameId", 0, 9999), call.Number("league", 0, 100), call.player);
  int stars = int(call.Number("totalStar", 0, 3 * MOST_LEVELS)), level = int(call.Number("levelMax", 0, MOST_LEVELS));
  world.players.SaveScore(change, call, stars, level);
}

// ---- The cloud copy

std::string Accounts::SocialAccount(Transaction& change, const Call& call, const std::string& token) {
  auto found = tokens.find(token);
  if (found == tokens.end()) throw Refusal{Invalid, "unknown account"};
  if (!database.Has("SELECT id FROM account WHERE id = ? AND kind = 'google'", found->second))
    throw Refusal{Unknown, "the account is gone"};  // he logs in anew, and hears of it
  change.Run("INSERT OR REPLACE INTO link VALUES(?, ?)", call.account, found->second);
  return found->second;
}

// What can't be read counts as none, and lies aside: the next device sends its own.
json Accounts::CopyOf(Transaction& change, const std::string& social) {
  json copy = database.One("SELECT data, stats, hash FROM backup WHERE account = ?", social);
  if (copy.is_null()) return copy;
  json data = json::parse(copy["data"].get<std::string>(), nullptr, false);
  json stats = json::parse(copy["stats"].get<std::string>(), nullptr, false);
  if (data.is_object() && stats.is_object()) return {{"userData", data}, {"userStats", stats}, {"dataHash", copy["hash"]}};
  std::fprintf(stderr, "the copy of account %s can't be read\n", social.c_str());
  change.Run("UPDATE OR REPLACE backup SET account = ? WHERE account = ?", social + ".broken", social);
  return {};
}

bool Accounts::MayReplace(const Call& call, const std::string& social) {
  json account = database.One("SELECT player, login FROM account JOIN taken ON name = subject WHERE id = ?", social);
  const std::optional<std::string>& user = call.request.user;
  if (account.is_null() || !user || account["player"] == call.player) return true;
  if (user->empty()) throw Refusal{NotReady, "try again"};
  // Who runs the server by now may have played from elsewhere before.
  return account["login"] == *user || account["login"] == Taker(*user, world.options.owner);
}

json Accounts::GetBackup(Transaction& change, Call& call) {
  std::string account = SocialAccount(change, call, call.Asked("accessToken"));
  json copy = CopyOf(change, account);
  // An answer, since a refusal would take back that it was set aside.
  if (copy.is_null()) return {{"statusCode", NotThere}, {"message", "no copy yet"}};
  if (copy["dataHash"] == call.request.hash) PlayAs(change, call, account, eProgress::Account);  // he has gone on with it
  return {{"data", copy}, {"isReadOnly", !MayReplace(call, account)}};
}

json Accounts::PostBackup(Transaction& change, Call& call) {
  std::string account = SocialAccount(change, call, call.Text("accessToken"));
  if (call.request.body.size() > LARGEST_COPY) throw Refusal{Invalid, "the copy is too large"};
  const json& data = call.body["data"];
  const json& stats = call.body["stats"];
  if (!data.is_object()) throw Refusal{Invalid, "data"};
  for (const json& amount : data.value("resInt", json::array()))
    if (!amount.is_number_integer() || amount < 0) throw Refusal{Invalid, "resInt"};
  // Only who knows the newest copy may write over it; the same one again is the same call.
  json copy = CopyOf(change, account);
  std::string hash = world.NewId();
  if (!copy.is_null() && copy["dataHash"] != call.request.hash) {
    if (copy["userData"] != data) throw Refusal{NotApproved, "hash not match"};
    hash = copy["dataHash"];
  }
  if (!copy.is_null() && !MayReplace(call, account)) throw Refusal{NotApproved, "another one's progress"};
  PlayAs(change, call, account, eProgress::Caller);
  SaveProfile(change, {call.request, {}, data, call.account, call.player});  // the copy and his place in rankings are one
  change.Run("INSERT OR REPLACE INTO backup VALUES(?, ?, ?, ?, ?)", account, call.player, data.dump(),
             stats.is_object() ? stats.dump() : "{}", hash);
  return {{"data", {{"userid", call.player}, {"dataHash", hash}}}};
}

json Accounts::TakeBackup(Transaction& change, Call& call) {
  std::string account = SocialAccount(change, call, call.Text("accessToken"));
  json copy = CopyOf(change, account);
  if (copy.is_null()) throw Refusal{NotThere, "no copy yet"};
  PlayAs(change, call, account, eProgress::Account);
  return {{"data", {{"userid", call.player}, {"dataHash", copy["dataHash"]}}}};
}

// All that is known of the player, and his account if he has one.
json Accounts::DeleteBackup(Transaction& change, Call& call) {
  std::string token = call.Text("accessToken");
  auto known = tokens.find(token);
  bool isGone = known != tokens.end() && !database.Has("SELECT id FROM account WHERE id = ?", known->second);
  if (!token.empty() && !isGone) {
    std::string account = SocialAccount(change, call, token);
    if (!MayReplace(call, account)) throw Refusal{NotApproved, "another one's progress"};
    PlayAs(change, call, account, eProgress::Caller);
    for (const char* sql : {"DELETE FROM taken WHERE name = (SELECT subject FROM account WHERE id = ?)",
                            "DELETE FROM backup WHERE account IN (?1, ?1 || '.broken')", "DELETE FROM link WHERE social = ?",
                            "DELETE FROM account WHERE id = ?"})
      change.Run(sql, account);
  }
  // The other devices that played as him begin anew.
  for (const json& each :
       database.Rows("SELECT id FROM account WHERE kind = 'guest' AND player = ? AND id <> ?", call.player, call.account))
    change.Run("UPDATE account SET player = ? WHERE id = ?", NewPlayer(change), each["id"]);
  world.players.Delete(change, call);
  return json::object();
}

// ---- One player on all devices of an account

void Accounts::Settle(Transaction& change, Call& call) {
  if (call.account.empty() || call.request.hash.empty()) return;
  if (call.request.target.starts_with("/userData")) return;  // they say themselves whose progress goes on
  json known = database.One("SELECT account FROM backup JOIN link ON social = account WHERE guest = ? AND hash = ?", call.account,
                            call.request.hash);
  if (!known.is_null()) PlayAs(change, call, known["account"], eProgress::Account);
}

// The account's first device brings its player along. Whom a later one leaves behind gives him his mail, what he has written, and his
// team if he has none.
void Accounts::PlayAs(Transaction& change, Call& call, const std::string& social, eProgress goesOn) {
  std::string player = database.One("SELECT player FROM account WHERE id = ?", social)["player"], former = call.player;
  if (player.empty()) {
    bool isTaken = database.Has("SELECT id FROM account WHERE player = ? AND kind <> 'guest'", former);
    player = isTaken ? NewPlayer(change) : former;
    change.Run("UPDATE account SET player = ? WHERE id = ?", player, social);
  }
  if (player == former) return;
  if (goesOn == eProgress::Caller) {
    world.chat.KeepCards(change, player);
    world.players.HandOnBest(change, former, player);
  }
  change.Run("UPDATE account SET player = ? WHERE id = ?", player, call.account);
  call.player = player;
  if (database.Has("SELECT id FROM account WHERE player = ?", former)) return;  // he has a device of his own
  // What both have earned so far is theirs, before the one's team and marks become the other's.
  for (const std::string& each : {former, player}) {
    world.players.EndSeason(change, each);
    world.teamEvents.EndChests(change, each);
    world.teamEvents.EndRound(change, each);
  }
  if (goesOn == eProgress::Account) world.chat.KeepCards(change, former);
  world.teams.TakeOver(change, former, player);
  world.teams.Leave(change, former);
  world.chat.Rename(change, former, player);
  // Each of them may have had the same prize. That of the progress that goes on counts: what the other one has claimed is gone with it.
  if (goesOn == eProgress::Caller) {
    change.Run("UPDATE OR REPLACE gift SET player = ? WHERE player = ?", player, former);
  } else {
    change.Run("DELETE FROM gift WHERE player = ? AND gone = 1 AND source <> ?", former, Gift::Help);
    change.Run("UPDATE OR IGNORE gift SET player = ? WHERE player = ?", player, former);
  }
  world.players.Forget(change, former);
  // Where a family takes turns, somebody new has come each time that one of them has signed out: he is gone now, and doesn't count.
  if (world.limits.Count(change, call.Person(), "turn")) world.limits.TakeBack(change, call.Person(), "guest");
}

// ---- Gift codes and reports

json Accounts::ApplyCode(Transaction& change, Call& call) {
  std::string code = call.Text("code", 40);
  for (char& letter : code) letter = char(::toupper(uint8_t(letter)));
  const json& codes = world.content.Read("codes.json");
  auto found = codes.find(code);
  bool isWrong = found == codes.end(), isGuessing = world.limits.IsUsedUp(call.Person(), "wrong code");
  if (isWrong) world.limits.Count(change, call.Person(), "wrong code");
  // An answer, since a refusal would take back that it was counted.
  if (isWrong || isGuessing) return {{"statusCode", Invalid}, {"message", "no such code"}};
  json data = {{"code", code}, {"mode", "gift"}, {"infos", json::array()}};
  if (found->is_object()) {  // no goods: it makes a tester
    NeedTesters(call);
    std::string device = call.Text("deviceId", 64), tester = device.empty() ? call.account : device;
    change.Run("UPDATE account SET tester = ? WHERE id = ?", tester, call.account);
    data["mode"] = "testuser";
    data["infos"] = {{{"key", "testuser"}, {"val", json{{"mode", 1}, {"id", tester}, {"status", 0}}.dump()}}};
    return {{"data", data}};
  }
  if (!change.Run("INSERT OR IGNORE INTO code VALUES(?, ?)", call.player, code)) throw Refusal{Exists, "used before"};
  world.gifts.Give(change, call.player, {"code-" + code, Gift::Mail, *found, {{"sender", "Rollix"}, {"avatar", "0"}}});
  return {{"data", data}};
}

// A game reports when its player plays and what the player buys. The server keeps none of that: it only hands out what somebody has bought for
// the whole team.
json Accounts::PostLogs(Transaction& change, Call& call) {
  const json& logs = call.body["logs"];
  if (!logs.is_array()) throw Refusal{Invalid, "logs"};
  for (size_t i = 0; i < std::min(logs.size(), MOST_LOGS); i++) {
    bool isGift = logs[i].is_object() && logs[i].value("logName", json()) == "teamgift";
    bool isShort = logs[i].dump(-1, ' ', false, json::error_handler_t::replace).size() <= LONGEST_LOG;
    if (isGift && isShort) world.teamEvents.ShareGift(change, call, logs[i]);
  }
  return json::object();
}

}  // namespace home
