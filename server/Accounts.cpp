// Guests, linked accounts and the cloud copy. An account logs in; it points to a player, to whom team, ranking and gifts
// belong. A second device that takes the cloud copy becomes the copy's player.
#include <locale.h>
#include <openssl/evp.h>
#include <wctype.h>

#include <fstream>

#include "HomeServer.h"

static constexpr size_t LARGEST_COPY = 256 * 1024;
static constexpr int MOST_LEVELS = 9999;
static constexpr size_t MOST_TOKENS = 10000;

static std::string Md5(const std::string& text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(text.data(), text.size(), digest, &length, EVP_md5(), nullptr);
  std::string hex;
  for (unsigned i = 0; i < length; i++) hex += "0123456789abcdef"[digest[i] >> 4], hex += "0123456789abcdef"[digest[i] & 15];
  return hex;
}

// ---- Login

json HomeServer::AccountReply(const std::string& id, bool withSecret) {
  json account = database.One("SELECT * FROM account WHERE id = ?", id);
  if (tokens.size() > MOST_TOKENS) tokens.clear();  // whoever is still there logs in again
  std::string token = NewId(32), created = std::to_string(account["created"].get<int64_t>());
  tokens[token] = id;
  json user = {{"id", id}, {"usertype", account["kind"]}, {"nonce", account["nonce"]}, {"token", withSecret ? account["secret"] : ""},
               {"status", "active"}, {"updatedAt", created}, {"updatedBy", ""}, {"createdAt", created}};
  return {{"data", {{"accessToken", token}, {"user", user}}}};
}

json HomeServer::CreateGuest(Call&) {
  std::string id = NewId(), player = NewId();
  database.Run("INSERT INTO player(id, country) VALUES(?, ?)", player, options.country);
  database.Run("INSERT INTO account(id, kind, secret, nonce, player, created) VALUES(?, 'guest', ?, ?, ?, ?)", id, NewId(32), NewId(), player, Now());
  return AccountReply(id, true);
}

json HomeServer::Login(const std::string& kind, Call& call) {
  std::string id = call.Text("id");
  json account = database.One("SELECT secret, nonce FROM account WHERE id = ? AND kind = ?", id, kind);
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  std::string secret = account["secret"], nonce = account["nonce"];
  if (call.Text("sig") != Md5(secret + nonce)) throw Refusal{Invalid, "wrong signature"};
  database.Run("UPDATE account SET nonce = ? WHERE id = ?", NewId(), id);
  return AccountReply(id, false);
}
json HomeServer::LoginGuest(Call& call) { return Login("guest", call); }
json HomeServer::LoginSocial(Call& call) { return Login("google", call); }

json HomeServer::LoginTester(Call& call) {
  std::string tester = call.Text("testId");  // a device, which may have had several guests
  if (database.One("SELECT id FROM account WHERE tester = ?", tester).is_null()) throw Refusal{NotThere, "no such tester"};
  if (database.One("SELECT id FROM account WHERE tester = ? AND id = ?", tester, call.Text("id")).is_null()) throw Refusal{NotApproved, "another account's tester"};
  return Login("guest", call);
}

json HomeServer::RegisterTester(Call& call) {
  std::string id = call.Text("id", 64);
  if (id.empty()) throw Refusal{Invalid, "id"};
  if (!database.One("SELECT id FROM account WHERE tester = ? AND id = ?", id, call.account).is_null()) throw Refusal{Exists, "known already"};
  database.Run("UPDATE account SET tester = ? WHERE id = ?", id, call.account);
  return json::object();
}

json HomeServer::GetNonce(Call& call) {
  json account = database.One("SELECT nonce FROM account WHERE id = ?", call.Asked("id"));
  if (account.is_null()) throw Refusal{NotThere, "no such account"};
  return account;
}

// What a provider's sign-in does on a phone: an identity token for a name. It stays good for a while, since calls repeat.
json HomeServer::SignIn(Call& call) {
  std::string name = call.Text("account", 60);
  if (name.empty()) throw Refusal{Invalid, "account"};
  std::erase_if(signedIn, [&](const auto& each) { return each.second.until < Now() || signedIn.size() > MOST_TOKENS; });
  std::string token = NewId(32);
  signedIn[token] = {name, Now() + 600};
  return {{"idToken", token}};
}

json HomeServer::CreateSocial(Call& call) {
  auto found = signedIn.find(call.Text("idToken"));
  if (found == signedIn.end() || found->second.until < Now()) throw Refusal{Invalid, "unknown identity"};
  database.Run("INSERT OR IGNORE INTO account(id, kind, secret, nonce, subject, created) VALUES(?, 'google', ?, ?, ?, ?)", NewId(), NewId(32),
               NewId(), found->second.name, Now());
  return AccountReply(database.One("SELECT id FROM account WHERE subject = ?", found->second.name)["id"], true);
}

// ---- Status and profile

json HomeServer::GetState(Call&) {
  const json& state = Content("state.json");
  return {{"data", {{"status", state.value("status", "active")}, {"update", state.value("update", 0)}}}};
}

json HomeServer::GetCountry(Call&) {
  return {{"countryCode", options.country}, {"country_code", options.country}, {"country", options.country}, {"status", "success"}};
}

json HomeServer::GetProfile(Call& call) {
  json profile = database.One("SELECT id AS userid, username, avatarId, frameId, country AS countryCode, totalStar, levelMax, league FROM player WHERE id = ?", call.player);
  return {{"userData", profile}, {"serverTime", Now()}};
}

const std::set<std::string>& HomeServer::BlockedWords() const {
  static const std::set<std::string> words = [this] {
    std::set<std::string> all;
    std::ifstream file(options.assets + "/Texts/Blocked.txt");
    for (std::string line; std::getline(file, line);) all.insert(line);
    return all;
  }();
  return words;
}

struct Letter {
  size_t begin, length;  // in bytes
  wint_t code;
  bool IsOfWord() const {
    static const locale_t unicode = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return ::iswalnum_l(code, unicode);
  }
  bool IsSpace() const {
    static const locale_t unicode = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return ::iswspace_l(code, unicode);
  }
};
// Of valid UTF-8.
static std::vector<Letter> Letters(const std::string& text) {
  std::vector<Letter> letters;
  for (size_t i = 0; i < text.size();) {
    unsigned char first = uint8_t(text[i]);
    size_t length = first < 0x80 ? 1 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
    wint_t code = length == 1 ? first : first & (0x7f >> length);
    for (size_t k = 1; k < length && i + k < text.size(); k++) code = code << 6 | (uint8_t(text[i + k]) & 0x3f);
    letters.push_back({i, length, code});
    i += length;
  }
  return letters;
}

std::string HomeServer::Masked(const std::string& text) const {
  std::string masked, word, lower;
  auto end = [&] {
    masked += BlockedWords().contains(lower) ? std::string(lower.size(), '*') : word;
    word.clear(), lower.clear();
  };
  for (const Letter& letter : Letters(text)) {
    std::string written = text.substr(letter.begin, letter.length);
    if (!letter.IsOfWord()) {
      end();
      masked += written;
      continue;
    }
    word += written;
    lower += letter.length == 1 ? char(::tolower(int(letter.code))) : '?';
  }
  end();
  return masked;
}

bool HomeServer::IsGoodName(const std::string& name) const {
  int units = 0;
  for (const Letter& letter : Letters(name)) {
    if (!letter.IsOfWord() && !letter.IsSpace() && letter.code != '_') return false;
    units += letter.length == 4 ? 2 : 1;
  }
  return units >= 3 && units <= 15 && Masked(name) == name;
}

void HomeServer::CheckHash(const Call& call) {
  if (call.request.hash.empty()) return;
  json copy = database.One("SELECT hash FROM backup WHERE account = (SELECT social FROM link WHERE guest = ?)", call.account);
  if (!copy.is_null() && copy["hash"] != call.request.hash) throw Refusal{NotApproved, "hash not match"};
}

json HomeServer::PostProfile(Call& call) {
  CheckHash(call);
  std::string name = call.Text("username"), country = call.Text("countryCode");
  if (IsGoodName(name)) database.Run("UPDATE player SET username = ? WHERE id = ?", name, call.player);
  if (country.size() == 2) database.Run("UPDATE player SET country = lower(?) WHERE id = ?", country, call.player);
  database.Run("UPDATE player SET avatarId = ?, frameId = ?, league = ? WHERE id = ?", call.Number("avatarId", 0, 9999), call.Number("frameId", 0, 9999),
               call.Number("league", 0, 100), call.player);
  SaveScore(call.player, int(call.Number("totalStar", 0, 3 * MOST_LEVELS)), int(call.Number("levelMax", 0, MOST_LEVELS)));
  return {{"data", {{"notifyMark", NotifyMark(call.player)}}}};
}

// ---- The cloud copy

std::string HomeServer::SocialAccount(const Call& call, const std::string& token) {
  auto found = tokens.find(token);
  if (found == tokens.end() || database.One("SELECT id FROM account WHERE id = ? AND kind = 'google'", found->second).is_null())
    throw Refusal{Invalid, "unknown account"};
  database.Run("INSERT OR REPLACE INTO link VALUES(?, ?)", call.account, found->second);
  return found->second;
}

json HomeServer::GetBackup(Call& call) {
  json copy = database.One("SELECT data, stats, hash FROM backup WHERE account = ?", SocialAccount(call, call.Asked("accessToken")));
  if (copy.is_null()) throw Refusal{NotThere, "no copy yet"};
  return {{"data", {{"userData", json::parse(copy["data"].get<std::string>())}, {"userStats", json::parse(copy["stats"].get<std::string>())},
                    {"dataHash", copy["hash"]}}}};
}

json HomeServer::PostBackup(Call& call) {
  std::string account = SocialAccount(call, call.Text("accessToken"));
  if (call.request.body.size() > LARGEST_COPY) throw Refusal{Invalid, "the copy is too large"};
  const json& data = call.body["data"];
  const json& stats = call.body["stats"];
  if (!data.is_object()) throw Refusal{Invalid, "data"};
  Call counts{call.request, "", {}, data, "", ""};
  counts.Number("levelMax", 0, MOST_LEVELS);
  counts.Number("totalStar", 0, 3 * MOST_LEVELS);
  for (const json& amount : data.value("resInt", json::array()))
    if (!amount.is_number_integer() || amount < 0) throw Refusal{Invalid, "resInt"};
  // Only who knows the newest copy may write over it; the same one again is the same call.
  json copy = database.One("SELECT data, hash FROM backup WHERE account = ?", account);
  if (!copy.is_null() && copy["hash"] != call.request.hash) {
    if (copy["data"] == data.dump()) return {{"data", {{"userid", call.player}, {"dataHash", copy["hash"]}}}};
    throw Refusal{NotApproved, "hash not match"};
  }
  std::string hash = NewId();
  database.Run("INSERT OR REPLACE INTO backup VALUES(?, ?, ?, ?, ?)", account, call.player, data.dump(), stats.is_object() ? stats.dump() : "{}", hash);
  return {{"data", {{"userid", call.player}, {"dataHash", hash}}}};
}

json HomeServer::TakeBackup(Call& call) {
  json copy = database.One("SELECT player, hash FROM backup WHERE account = ?", SocialAccount(call, call.Text("accessToken")));
  if (copy.is_null()) throw Refusal{NotThere, "no copy yet"};
  database.Run("UPDATE account SET player = ? WHERE id = ?", copy["player"], call.account);
  return {{"data", {{"userid", copy["player"]}, {"dataHash", copy["hash"]}}}};
}

json HomeServer::DeleteBackup(Call& call) {
  std::string account = SocialAccount(call, call.Text("accessToken"));
  database.Run("DELETE FROM backup WHERE account = ?", account);
  database.Run("DELETE FROM link WHERE social = ?", account);
  return json::object();
}

// ---- Gift codes

json HomeServer::ApplyCode(Call& call) {
  std::string code = call.Text("code", 40);
  for (char& letter : code) letter = char(::toupper(uint8_t(letter)));
  const json& codes = Content("codes.json");
  auto found = codes.find(code);
  if (found == codes.end()) throw Refusal{Invalid, "no such code"};
  json data = {{"code", code}, {"mode", "gift"}, {"infos", json::array()}};
  if (found->is_object()) {  // no goods: it makes a tester
    std::string tester = call.Text("deviceId", 64);
    if (tester.empty()) tester = call.account;
    database.Run("UPDATE account SET tester = ? WHERE id = ?", tester, call.account);
    data["mode"] = "testuser";
    data["infos"] = {{{"key", "testuser"}, {"val", json{{"mode", 1}, {"id", tester}, {"status", 0}}.dump()}}};
    return {{"data", data}};
  }
  if (!database.Run("INSERT OR IGNORE INTO code VALUES(?, ?)", call.player, code)) throw Refusal{Exists, "used before"};
  // Who signs out begins as a new player, on the same device.
  std::string device = call.Text("deviceId", 64);
  if (!device.empty() && !database.Run("INSERT OR IGNORE INTO code VALUES(?, ?)", "device " + device, code)) throw Refusal{Invalid, "used on this device"};
  Give(call.player, {"code-" + code, 11, *found, {{"sender", "Rollix"}, {"avatar", "0"}}});
  return {{"data", data}};
}
