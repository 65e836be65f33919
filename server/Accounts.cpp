#include "Accounts.h"

#include <openssl/evp.h>

#include "SecretWord.h"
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
  if (tokens.size() > MOST_TOKENS) {
    // The games of players who are still playing log in again by themselves.
    tokens.clear();
    tokensOf.clear();
  }
  std::string token = world.NewId(32), created = std::to_string(account["created"].get<int64_t>());
  tokens[token] = id;
  std::deque<std::string>& own = tokensOf[id];
  own.push_back(token);
  if (own.size() > MOST_OF_ACCOUNT) tokens.erase(own.front()), own.pop_front();
  json user = {{"id", id},
               {"usertype", account["kind"]},
               {"nonce", account["nonce"]},
               {"token", withSecret ? account["secret"] : ""},
               {"name", account["subject"]},  // "" for a guest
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

// Limits how many accounts one user of this computer makes in a day. In tests the user isn't looked up, and nothing is counted.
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
  json account = database.One("SELECT secret, nonce FROM account WHERE id = ? AND kind = ?", id, kind);
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  std::string secret = account["secret"], nonce = account["nonce"];
  if (call.Text("sig") != Md5(secret + nonce)) throw Refusal{Invalid, "wrong signature"};
  change.Run("UPDATE account SET nonce = ? WHERE id = ?", world.NewId(), id);
  // Where the account still waits for its first secret word, this user is one of those who may choose it.
  if (std::string user = call.request.user.value_or(""); !user.empty())
    change.Run("INSERT OR IGNORE INTO playedby SELECT DISTINCT account, ? FROM playedby WHERE account = ?", user, id);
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

// ---- Signing in

json Accounts::FindAccount(const std::string& typed) {
  std::string sought = PlayerText::ToCompare(typed);
  json like;  // an older server has made several that differ only in capitals: the oldest one, unless one is written exactly so
  for (json& each : database.Rows("SELECT id, subject, IFNULL(word, '') AS word FROM account LEFT JOIN signin ON account = id "
                                  "WHERE kind = 'google' ORDER BY created, account.rowid")) {
    std::string name = each["subject"];
    if (name == typed) return each;
    if (like.is_null() && PlayerText::ToCompare(name) == sought) like = each;
  }
  return like;
}

bool Accounts::MayChooseWord(const std::string& account, const Call& call) {
  if (!database.Has("SELECT login FROM playedby WHERE account = ?", account)) return true;
  const std::optional<std::string>& user = call.request.user;
  if (user && user->empty()) throw Refusal{NotReady, "try again"};  // the system couldn't tell just now which user calls
  return !user || database.Has("SELECT login FROM playedby WHERE account = ? AND login = ?", account, *user);
}

std::string Accounts::NewAccount(Transaction& change, const std::string& name, const Call& call) {
  CheckDay(change, call, "account");
  std::string id = world.NewId(), user = call.request.user.value_or("");
  change.Run("INSERT INTO account(id, kind, secret, nonce, subject, created) VALUES(?, 'google', ?, ?, ?, ?)", id, world.NewId(32),
             world.NewId(), name, Now());
  change.Run("INSERT INTO signin VALUES(?, ?, '')", id, user);
  int64_t names = database.One("SELECT COUNT(*) AS names FROM signin WHERE login = ?", user)["names"];
  if (!user.empty() && !world.limits.MayHaveNames(names)) throw Refusal{TooEarly, "too many accounts"};
  return id;
}

// What a provider's sign-in does on a phone: for a name and its secret word the game gets an identity token. Else the answer says in "needs"
// what is missing:
//   new         nobody has this name yet: the player chooses a word, and has an account
//   first       the account has no word yet, or the administrator has removed it: the player chooses one
//   word        the account's word
//   right word  the one that was sent is wrong
//   elsewhere   the account is older than secret words, and this user of the machine has never played it
//   tomorrow    too many wrong words have come from this user today
json Accounts::SignIn(Transaction& change, Call& call) {
  constexpr size_t LETTERS = 60, LARGEST = 4;  // bytes
  std::string typed = call.Text("account", LETTERS * LARGEST),
              word(Text::Trim(call.Text("word", PlayerText::LONGEST_SECRET * LARGEST)));
  if (typed.empty() || Text::Characters(typed).size() > LETTERS) throw Refusal{Invalid, "account"};
  auto needs = [](const char* what) { return json{{"idToken", ""}, {"needs", what}}; };

  json account = FindAccount(typed);
  std::string id = account.is_null() ? "" : account["id"], kept = account.is_null() ? "" : account["word"];
  if (kept.empty() && !id.empty() && !MayChooseWord(id, call)) return needs("elsewhere");
  if (!id.empty() && !world.limits.MayTryWord(call.Person(), id)) return needs("tomorrow");
  if (word.empty()) return needs(id.empty() ? "new" : kept.empty() ? "first" : "word");
  if (kept.empty() && Text::Characters(word).size() < PlayerText::SHORTEST_SECRET) throw Refusal{Invalid, "word"};

  const std::string& hash = call.request.workedOut;
  std::string recipe = kept.empty() ? SecretWord::NewRecipe(world.options.wordCost, world.NewId(32)) : SecretWord::RecipeOf(kept);
  // The account may have got its word while this one was being hashed.
  bool isHashed = kept.empty() ? !hash.empty() : hash.starts_with(recipe);
  if (!isHashed) throw SlowWork{[=] { return SecretWord::Hash(word, recipe); }};
  if (hash == SecretWord::RecipeOf(hash)) throw std::runtime_error("there is no memory to hash a secret word");

  if (kept.empty()) {
    if (id.empty()) id = NewAccount(change, typed, call);
    change.Run("INSERT INTO signin VALUES(?1, '', ?2) ON CONFLICT(account) DO UPDATE SET word = ?2", id, hash);
    change.Run("DELETE FROM playedby WHERE account = ?", id);
  } else if (!SecretWord::IsSame(kept, hash)) {
    world.limits.CountWrongWord(change, call.Person(), id);  // kept, since this is an answer and no refusal
    return needs("right word");
  }
  std::erase_if(signedIn, [&](const auto& each) { return each.second.until < Now() || signedIn.size() > MOST_TOKENS; });
  std::string token = world.NewId(32);
  signedIn[token] = {id, Now() + 600};  // good for a while, since calls repeat
  return {{"idToken", token}, {"needs", ""}};
}

// The administrator does this for a player who has forgotten her word. Whoever signs in to the account next chooses a new one.
json Accounts::ForgetWord(Transaction& change, Call& call) {
  if (!world.IsOwner(call.request)) throw Refusal{NotApproved, "only the user who runs the server may do this"};
  json account = FindAccount(call.Text("account"));
  if (account.is_null()) throw Refusal{NotThere, "no account has this name"};
  world.limits.ForgetWrongWords(change, account["id"]);  // a player who has forgotten the word has often tried many
  change.Run("UPDATE signin SET word = '' WHERE account = ?", account["id"]);
  change.Run("DELETE FROM playedby WHERE account = ?", account["id"]);
  std::string name = account["subject"];
  return {{"done", name + " has no secret word now. Whoever signs in as " + name + " next chooses a new one."}};
}

json Accounts::CreateSocial(Transaction&, Call& call) {
  auto found = signedIn.find(call.Text("idToken"));
  if (found == signedIn.end() || found->second.until < Now()) throw Refusal{Invalid, "unknown identity"};
  const std::string& id = found->second.account;
  if (!database.Has("SELECT id FROM account WHERE id = ?", id)) throw Refusal{NotThere, "the account is gone"};
  return AccountReply(id, true);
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

// Saves what others see of the player: name, country, picture and score. The game sends them again and again: values
// that are already known change nothing, and need no new copy of the database.
void Accounts::SaveProfile(Transaction& change, const Call& call) {
  std::string name = Words::Trimmed(call.Text("username")), country = call.Text("countryCode");
  if (world.words.IsGoodName(name) && change.Run("UPDATE player SET username = ?1 WHERE id = ?2 AND username <> ?1",
                                                 world.players.NameFor(call.player, name), call.player))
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
    throw Refusal{Unknown, "the account is gone"};  // the game logs in anew, and learns of it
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

json Accounts::GetBackup(Transaction& change, Call& call) {
  std::string account = SocialAccount(change, call, call.Asked("accessToken"));
  json copy = CopyOf(change, account);
  // An answer, since a refusal would take back that it was set aside.
  if (copy.is_null()) return {{"statusCode", NotThere}, {"message", "no copy yet"}};
  if (copy["dataHash"] == call.request.hash) PlayAs(change, call, account, eProgress::Account);  // the game plays on with it
  return {{"data", copy}};
}

json Accounts::PostBackup(Transaction& change, Call& call) {
  std::string account = SocialAccount(change, call, call.Text("accessToken"));
  if (call.request.body.size() > LARGEST_COPY) throw Refusal{Invalid, "the copy is too large"};
  const json& data = call.body["data"];
  const json& stats = call.body["stats"];
  if (!data.is_object()) throw Refusal{Invalid, "data"};
  for (const json& amount : data.value("resInt", json::array()))
    if (!amount.is_number_integer() || amount < 0) throw Refusal{Invalid, "resInt"};
  // Only a game that knows the newest copy may write over it. A game that sends the same data again repeats its call, and is answered
  // as before.
  json copy = CopyOf(change, account);
  std::string hash = world.NewId();
  if (!copy.is_null() && copy["dataHash"] != call.request.hash) {
    if (copy["userData"] != data) throw Refusal{NotApproved, "hash not match"};
    hash = copy["dataHash"];
  }
  PlayAs(change, call, account, eProgress::Caller);
  SaveProfile(change, {call.request, {}, data, call.account, call.player});  // rankings always show what the copy holds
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

// Deletes all that is known of the player, and the player's account if there is one.
json Accounts::DeleteBackup(Transaction& change, Call& call) {
  std::string token = call.Text("accessToken");
  auto known = tokens.find(token);
  bool isGone = known != tokens.end() && !database.Has("SELECT id FROM account WHERE id = ?", known->second);
  if (!token.empty() && !isGone) {
    std::string account = SocialAccount(change, call, token);
    PlayAs(change, call, account, eProgress::Caller);
    DeleteAccount(change, account);
  }
  DeleteData(change, call);
  return json::object();
}

// The player is named as others see her. Nobody else can be called so, except for players who haven't played since names became unique.
json Accounts::DeletePlayer(Transaction& change, Call& call) {
  if (!world.IsOwner(call.request)) throw Refusal{NotApproved, "only the user who runs the server may do this"};
  const std::string name = PlayerText::ToCompare(call.Text("player"));
  std::vector<std::string> found;
  for (const json& each : database.Rows("SELECT id, username FROM player WHERE username <> ''"))
    if (PlayerText::ToCompare(each["username"].get<std::string>()) == name) found.push_back(each["id"]);
  if (found.empty()) throw Refusal{NotThere, "no player is called so"};
  if (found.size() > 1) throw Refusal{Exists, "several players are called so; each gets a name of her own as she plays again"};

  call.player = found[0];
  std::string written = world.players.NameOf(call.player);
  for (const json& each : database.Rows("SELECT id FROM account WHERE kind <> 'guest' AND player = ?", call.player))
    DeleteAccount(change, each["id"]);
  DeleteData(change, call);
  return {{"done", written + " is deleted."}};
}

void Accounts::DeleteAccount(Transaction& change, const std::string& social) {
  for (const char* sql : {"DELETE FROM signin WHERE account = ?", "DELETE FROM playedby WHERE account = ?",
                          "DELETE FROM backup WHERE account IN (?1, ?1 || '.broken')", "DELETE FROM link WHERE social = ?",
                          "DELETE FROM account WHERE id = ?"})
    change.Run(sql, social);
}

void Accounts::DeleteData(Transaction& change, const Call& call) {
  // The player's other devices begin anew.
  for (const json& each :
       database.Rows("SELECT id FROM account WHERE kind = 'guest' AND player = ? AND id <> ?", call.player, call.account))
    change.Run("UPDATE account SET player = ? WHERE id = ?", NewPlayer(change), each["id"]);
  world.players.Delete(change, call);
}

// ---- One player on all devices of an account

void Accounts::Settle(Transaction& change, Call& call) {
  if (call.account.empty() || call.request.hash.empty()) return;
  if (call.request.target.starts_with("/userData")) return;  // they say themselves whose progress goes on
  json known = database.One("SELECT account FROM backup JOIN link ON social = account WHERE guest = ? AND hash = ?", call.account,
                            call.request.hash);
  if (!known.is_null()) PlayAs(change, call, known["account"], eProgress::Account);
}

// The player of the account's first device becomes the account's player. When a later device joins, its former player is left
// behind: the account's player gets that one's mail and messages, and also the team if the account's player has none.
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
  if (database.Has("SELECT id FROM account WHERE player = ?", former)) return;  // another account still plays as the former player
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
  // In a family that takes turns at one computer, each sign-out has made a new guest. This guest is gone now, and no longer counts.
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

// A game reports when its player plays and what the player buys. The server keeps none of that: it only hands out what somebody
// has bought for the whole team.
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
