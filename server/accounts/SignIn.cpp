#include "accounts/SignIn.h"

#include "World.h"
#include "accounts/SecretWord.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

SignIn::SignIn(World& world) : Part(world) {
  constexpr auto ANYBODY = Calls::eCallers::Anybody;
  world.calls.Add("POST", "/home/signin", this, &SignIn::Answer, ANYBODY);
  world.calls.Add("POST", "/user-gg/create", this, &SignIn::TakeIdentity, ANYBODY);
  world.calls.Add("POST", "/home/forgetword", this, &SignIn::ForgetWord, ANYBODY);
}

// ---- Names

// The account with this name, which may be typed with other capitals. An older server has made several that differ only in
// capitals: then it is the oldest one, unless one is written exactly so.
SignIn::Named SignIn::Find(const std::string& typed) {
  const std::string sought = PlayerText::ToCompare(typed);
  Named similar;
  for (const json& row : database.Rows("SELECT id, subject, IFNULL(word, '') AS word FROM account LEFT JOIN signin ON account = id "
                                       "WHERE kind = 'google' ORDER BY created, account.rowid")) {
    const std::string name = row["subject"], word = row["word"];
    const Named account{word.empty() ? Named::WithoutWord : Named::WithWord, row["id"], name, word};
    if (name == typed) return account;
    if (similar.state == Named::New && PlayerText::ToCompare(name) == sought) similar = account;
  }
  return similar;
}

std::string SignIn::Add(Transaction& change, const std::string& name, const Call& call) {
  world.accounts.CountNew(change, call, "account");
  const std::string id = world.NewId(), user = call.request.user.value_or("");
  change.Run("INSERT INTO account(id, kind, secret, nonce, subject, created) VALUES(?, 'google', ?, ?, ?, ?)", id, world.NewId(32),
             world.NewId(), name, Now());
  change.Run("INSERT INTO signin VALUES(?, ?, '')", id, user);
  const int64_t names = database.One("SELECT COUNT(*) AS names FROM signin WHERE login = ?", user)["names"];
  if (!user.empty() && !world.limits.MayHaveNames(names)) throw Refusal{TooEarly, "too many accounts"};
  return id;
}

// An account that is older than secret words gets one from somebody who plays as one of its users.
bool SignIn::MayChooseWord(const Named& account, const Call& call) {
  if (!database.Has("SELECT login FROM playedby WHERE account = ?", account.id)) return true;
  const std::optional<std::string>& user = call.request.user;
  if (user && user->empty()) throw Refusal{NotReady, "try again"};  // the system couldn't tell just now which user calls
  return !user || database.Has("SELECT login FROM playedby WHERE account = ? AND login = ?", account.id, *user);
}

// ---- Signing in

// In "needs", the answer tells what is missing. Only if that is empty, the game gets an identity token:
//   new         nobody has this name yet: the player chooses a word, and has an account
//   first       the account has no word yet, or the administrator has removed it: the player chooses one
//   word        the account's word
//   right word  the one that was sent is wrong
//   elsewhere   the account is older than secret words, and this user of the computer has never played it
//   tomorrow    too many wrong words have come from this user today
static json Needs(const char* what) { return {{"idToken", ""}, {"needs", what}}; }

json SignIn::Answer(Transaction& change, Call& call) {
  constexpr size_t LETTERS = 60, LARGEST = 4;  // bytes
  const std::string typed = call.Text("account", LETTERS * LARGEST);
  const std::string word(Text::Trim(call.Text("word", PlayerText::LONGEST_SECRET * LARGEST)));
  if (typed.empty() || Text::Characters(typed).size() > LETTERS) throw Refusal{Invalid, "account"};

  Named account = Find(typed);
  if (account.state == Named::New) account.name = typed;
  if (account.state == Named::WithoutWord && !MayChooseWord(account, call)) return Needs("elsewhere");
  if (account.state != Named::New && !world.limits.MayTryWord(call.Person(), account.id)) return Needs("tomorrow");
  if (word.empty()) {
    constexpr const char* MISSING[] = {"new", "first", "word"};  // by Named::eState
    return Needs(MISSING[account.state]);
  }
  return account.state == Named::WithWord ? CheckWord(change, call, account, word) : ChooseWord(change, call, account, word);
}

static void ExpectHashed(const std::string& hash) {
  if (hash == SecretWord::RecipeOf(hash)) throw std::runtime_error("there is no memory to hash a secret word");
}

json SignIn::ChooseWord(Transaction& change, const Call& call, const Named& account, const std::string& word) {
  if (Text::Characters(word).size() < PlayerText::SHORTEST_SECRET) throw Refusal{Invalid, "word"};
  const std::string& hash = call.request.workedOut;
  const std::string recipe = SecretWord::NewRecipe(world.options.wordCost, world.NewId(32));
  if (hash.empty()) throw SlowWork{[=] { return SecretWord::Hash(word, recipe); }};
  ExpectHashed(hash);
  const std::string id = account.state == Named::New ? Add(change, account.name, call) : account.id;
  change.Run("INSERT INTO signin VALUES(?1, '', ?2) ON CONFLICT(account) DO UPDATE SET word = ?2", id, hash);
  change.Run("DELETE FROM playedby WHERE account = ?", id);
  return Welcome(id);
}

json SignIn::CheckWord(Transaction& change, const Call& call, const Named& account, const std::string& word) {
  const std::string& hash = call.request.workedOut;
  const std::string recipe = SecretWord::RecipeOf(account.word);
  // The hash may have another recipe, if the account has got its word only while this one was being hashed.
  const bool isHashed = hash.starts_with(recipe);
  if (!isHashed) throw SlowWork{[=] { return SecretWord::Hash(word, recipe); }};
  ExpectHashed(hash);
  if (SecretWord::IsSame(account.word, hash)) return Welcome(account.id);
  world.limits.CountWrongWord(change, call.Person(), account.id);  // kept, since this is an answer and no refusal
  return Needs("right word");
}

json SignIn::Welcome(const std::string& account) {
  const std::string token = world.NewId(32);
  identities.Add(token, account, Now());
  return {{"idToken", token}, {"needs", ""}};
}

// The game shows the identity token, and gets the account's secret for this device.
json SignIn::TakeIdentity(Transaction&, Call& call) {
  const std::string id = identities.OwnerOf(call.Text("idToken"), Now());
  if (id.empty()) throw Refusal{Invalid, "unknown identity"};
  if (!database.Has("SELECT id FROM account WHERE id = ?", id)) throw Refusal{NotThere, "the account is gone"};
  return world.accounts.LogIn(id, Accounts::eSecret::Told);
}

// ---- Forgotten words

// The administrator does this for a player who has forgotten her word. Whoever signs in to the account next chooses a new
// one.
json SignIn::ForgetWord(Transaction& change, Call& call) {
  if (!world.IsOwner(call.request)) throw Refusal{NotApproved, "only the user who runs the server may do this"};
  const Named account = Find(call.Text("account"));
  if (account.state == Named::New) throw Refusal{NotThere, "no account has this name"};
  world.limits.ForgetWrongWords(change, account.id);  // a player who has forgotten the word has often tried many
  change.Run("UPDATE signin SET word = '' WHERE account = ?", account.id);
  change.Run("DELETE FROM playedby WHERE account = ?", account.id);
  return {{"done", account.name + " has no secret word now. Whoever signs in as " + account.name + " next chooses a new one."}};
}

}  // namespace home
