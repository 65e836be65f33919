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
  world.calls.Add("POST", "/home/newword", this, &SignIn::GiveNewWord, ANYBODY);
}

// ---- Names

SignIn::Named SignIn::Find(const std::string& typed) { return Get(world.playerSearch.AccountCalled(typed)); }

SignIn::Named SignIn::Get(const std::string& id) {
  const json row = database.One("SELECT id, subject, IFNULL(login, '') AS login, IFNULL(word, '') AS word FROM account "
                                "LEFT JOIN signin ON account = id WHERE id = ?",
                                id);
  return row.is_null() ? Named() : Named{row["id"], row["subject"], row["login"], row["word"]};
}

std::string SignIn::Add(Transaction& change, const std::string& name, const Call& call) {
  const std::string id = world.NewId();
  change.Run("INSERT INTO account(id, kind, nonce, subject, created) VALUES(?, 'google', ?, ?, ?)", id, world.NewId(), name, Now());
  change.Run("INSERT INTO signin VALUES(?, ?, '')", id, call.request.user.value_or(""));
  return id;
}

// An account without a word is open to two users: the one that made it, and the one that runs the server. The first of them to sign
// in chooses the word. If the account was made at the server's own computer, it is open to a third one: the user with the account's
// name. So a child who began at a parent's computer can go on as "zoe" on a laptop.
SignIn::eOpens SignIn::WhatOpens(const Named& account, const Call& call) const {
  if (account.id.empty()) return eOpens::NewWord;
  if (!account.word.empty()) return eOpens::Word;
  if (account.maker.empty() || world.IsOwner(call.request)) return eOpens::FirstWord;
  const std::string& user = *call.request.user;
  if (user.empty()) throw Refusal{NotReady, "try again"};  // the system couldn't tell just now which user calls
  const bool isCalledSo = PlayerText::ToCompare(user) == PlayerText::ToCompare(account.name);
  const bool isMaker = user == account.maker || (account.maker == world.options.owner && isCalledSo);
  return isMaker ? eOpens::FirstWord : eOpens::Word;
}

// ---- Signing in

// In "needs", the answer tells what is missing. Only if that is empty, the game gets an identity token:
//   new         nobody has this name yet: the player chooses a word, and has an account
//   first       the account has no word yet: the player chooses one
//   word        the account's word
//   right word  the one that was sent is wrong
//   tomorrow    too many wrong words have come from this user today
static json Needs(const char* what) { return {{"idToken", ""}, {"needs", what}}; }

json SignIn::Answer(Transaction& change, Call& call) {
  constexpr size_t LETTERS = 60, LARGEST = 4;  // bytes
  const std::string account = call.Text("account", LETTERS * LARGEST);
  const std::string word(Text::Trim(call.Text("word", PlayerText::LONGEST_SECRET * LARGEST)));
  if (account.empty() || Text::Characters(account).size() > LETTERS) throw Refusal{Invalid, "account"};
  const bool isOlderGame = !call.body.contains("word");
  return isOlderGame ? AnswerOlderGame(change, call, account) : Open(change, call, {account, word});
}

// Each try counts as a wrong word until it turns out to be right. So nobody can keep the server busy with slow calculations.
json SignIn::Open(Transaction& change, const Call& call, const Typed& typed) {
  Named account = Find(typed.account);
  if (account.id.empty()) account.name = typed.account;
  const eOpens opens = WhatOpens(account, call);
  const bool isCounted = !call.request.workedOut.empty();
  if (!isCounted && !account.id.empty() && !world.limits.MayTryWord(call.Person(), account.id)) return Needs("tomorrow");
  if (typed.word.empty()) {
    constexpr const char* MISSING[] = {"new", "first", "word"};  // by eOpens
    return Needs(MISSING[int(opens)]);
  }
  return opens == eOpens::Word ? CheckWord(change, call, account, typed.word) : ChooseWord(change, call, account, typed.word);
}

static void ExpectHashed(const std::string& hash) {
  if (hash == SecretWord::RecipeOf(hash)) throw std::runtime_error("there is no memory to hash a secret word");
}

void SignIn::CountNew(Transaction& change, const Call& call) {
  world.accounts.CountNew(change, call, "account");
  if (!world.limits.MayMakeAccount(call.request.user.value_or(""))) throw Refusal{TooEarly, "too many accounts"};
}

json SignIn::ChooseWord(Transaction& change, const Call& call, const Named& account, const std::string& word) {
  if (Text::Characters(word).size() < PlayerText::SHORTEST_SECRET) throw Refusal{Invalid, "word"};
  const std::string& hash = call.request.workedOut;
  if (hash.empty()) {
    if (account.id.empty()) CountNew(change, call);
    else world.limits.CountWrongWord(change, call.Person(), account.id);
    const std::string recipe = SecretWord::NewRecipe(world.options.wordCost, world.NewId(32));
    throw SlowWork{[=] { return SecretWord::Hash(word, recipe); }};
  }
  ExpectHashed(hash);
  const std::string id = account.id.empty() ? Add(change, account.name, call) : account.id;
  change.Run("INSERT INTO signin VALUES(?1, '', ?2) ON CONFLICT(account) DO UPDATE SET word = ?2", id, hash);
  world.limits.ForgetWrongWords(change, call.Person(), id);
  return Welcome(id);
}

json SignIn::CheckWord(Transaction& change, const Call& call, const Named& account, const std::string& word) {
  const std::string& hash = call.request.workedOut;
  const std::string recipe = SecretWord::RecipeOf(account.word);
  // The hash may have another recipe, if the account has got its word only while this one was being hashed.
  const bool isHashed = !hash.empty() && hash.starts_with(recipe);
  std::optional<bool> isRight = rightWords.IsRight(account.word, word, Now());
  if (account.word.empty()) isRight = false;  // its maker hasn't chosen one yet
  if (!isRight && isHashed) {
    ExpectHashed(hash);
    isRight = SecretWord::IsSame(account.word, hash);
  }
  if (!isHashed) world.limits.CountWrongWord(change, call.Person(), account.id);
  if (!isRight) throw SlowWork{[=] { return SecretWord::Hash(word, recipe); }};
  if (!*isRight) return Needs("right word");
  rightWords.Add(account.word, word, Now());
  world.limits.ForgetWrongWords(change, call.Person(), account.id);
  return Welcome(account.id);
}

json SignIn::Welcome(const std::string& account) {
  const std::string token = world.NewId(32);
  identities.Add(token, account, Now());
  return {{"idToken", token}, {"needs", ""}};
}

// The game shows the identity token, and gets a key for this device.
json SignIn::TakeIdentity(Transaction& change, Call& call) {
  const std::string id = identities.OwnerOf(call.Text("idToken"), Now());
  if (id.empty()) throw Refusal{Invalid, "unknown identity"};
  if (!database.Has("SELECT id FROM account WHERE id = ?", id)) throw Refusal{NotThere, "the account is gone"};
  return world.accounts.LogInNewDevice(change, call, id);
}

// ---- Games from before 1 January 2027

// These games know no words. They sign in as they did then while the account has none. Otherwise the player types the word behind
// the name, in the same field, and the game asks for another name until both are right.
//
// So a text with a blank may be a name and a word with a slip in either. It never makes an account, in whose name others could read
// the word.
json SignIn::AnswerOlderGame(Transaction& change, const Call& call, const std::string& typed) {
  const Typed apart = TakeApart(typed);
  if (apart.word.empty()) {
    const Named account = Find(typed);
    const eOpens opens = WhatOpens(account, call);
    if (opens == eOpens::FirstWord) return Welcome(account.id);
    const bool mayHoldWord = typed.find(' ') != typed.npos;
    if (opens == eOpens::NewWord && !mayHoldWord) {
      CountNew(change, call);
      return Welcome(Add(change, typed, call));
    }
  }
  json answer = Open(change, call, apart);
  // An answer, since a refusal would take back that a wrong word was counted.
  if (answer["idToken"] == "") answer.update({{"statusCode", Exists}, {"message", "somebody else's name"}});
  return answer;
}

// Names may have blanks, too. So what was typed is a name as a whole, or the longest name of an account and its word. An account
// that has none yet gets it from a newer game: "Zoe Baker" is another child than "Zoe".
SignIn::Typed SignIn::TakeApart(const std::string& typed) {
  if (!Find(typed).id.empty()) return {typed, ""};
  for (size_t blank = typed.rfind(' '); blank != typed.npos && blank > 0; blank = typed.rfind(' ', blank - 1)) {
    const std::string name = typed.substr(0, blank), word(Text::Trim(typed.substr(blank)));
    const bool isWord = Text::Characters(word).size() >= PlayerText::SHORTEST_SECRET;
    if (isWord && !Find(name).word.empty()) return {name, word};
  }
  return {typed, ""};
}

// ---- New words

// The administrator gives an account a new word, because its player has forgotten the old one, or because others know it. All
// devices are signed out, and ask for the new word at the next sign-in.
json SignIn::GiveNewWord(Transaction& change, Call& call) {
  if (!world.IsOwner(call.request)) throw Refusal{NotApproved, "only the user who runs the server may do this"};
  const Named account = Get(world.playerSearch.InOrder(call, "account", PlayerSearch::eAmong::Accounts).account);
  const std::string& workedOut = call.request.workedOut;  // the word, a blank, and its hash
  if (workedOut.empty()) {
    const std::string word = SayableWord(), recipe = SecretWord::NewRecipe(world.options.wordCost, world.NewId(32));
    throw SlowWork{[=] { return word + " " + SecretWord::Hash(word, recipe); }};
  }
  const size_t blank = workedOut.find(' ');
  const std::string word = workedOut.substr(0, blank), hash = workedOut.substr(blank + 1);
  ExpectHashed(hash);
  change.Run("INSERT INTO signin VALUES(?1, '', ?2) ON CONFLICT(account) DO UPDATE SET word = ?2", account.id, hash);
  world.limits.ForgetWrongWordsOfAll(change, account.id);  // the player may have tried many before asking for a new one
  SignOutAll(change, account.id);
  return {{"done", "The account " + account.name + " has a new secret word: " + word + ". All its devices are signed out."}};
}

// As "bemolani": easy to say, to write down and to type.
std::string SignIn::SayableWord() {
  constexpr std::string_view CONSONANTS = "bdfgklmnprst", VOWELS = "aeiou";
  constexpr int SYLLABLES = 4;
  std::string word;
  auto add = [&, chance = std::stoull(world.NewId(), nullptr, 16)](std::string_view letters) mutable {
    word += letters[chance % letters.size()];
    chance /= letters.size();
  };
  for (int i = 0; i < SYLLABLES; i++) {
    add(CONSONANTS);
    add(VOWELS);
  }
  const bool isRude = world.words.Masked(word) != word;
  return isRude ? SayableWord() : word;
}

// Ends everything that goes on in the account's name, also sign-ins and chats that have begun.
void SignIn::SignOutAll(Transaction& change, const std::string& account) {
  world.accounts.EndAllKeys(change, account);
  change.Then([this, account] { identities.Forget(account); });
  const std::string player = world.accountPlayers.Of(account);
  if (!player.empty()) world.chat.ShutOut(change, player);
}

}  // namespace home
