#include "accounts/CloudCopies.h"

#include "World.h"

namespace home {

CloudCopies::CloudCopies(World& world) : Part(world) {
  constexpr auto LOGGED_IN = Calls::eCallers::LoggedIn;  // These calls settle whose progress goes on.
  world.calls.Add("GET", "/userData", this, &CloudCopies::GetCopy, LOGGED_IN);
  world.calls.Add("POST", "/userData", this, &CloudCopies::PostCopy, LOGGED_IN);
  world.calls.Add("POST", "/userData/resolveRestore", this, &CloudCopies::TakeCopy, LOGGED_IN);
}

// ---- Which copy a game knows

void CloudCopies::CheckHash(const Call& call) {
  if (call.request.hash.empty()) return;
  const json copy = database.One("SELECT hash FROM backup WHERE account = ?", call.signedIn.account);
  if (!copy.is_null() && copy["hash"] != call.request.hash) throw Refusal{NotApproved, "hash not match"};
}

void CloudCopies::Recognise(Transaction& change, Call& call) {
  if (call.signedIn.account.empty() || call.signedIn.isSettled || call.request.hash.empty()) return;
  const bool isKnown = database.Has("SELECT hash FROM backup WHERE account = ? AND hash = ?", call.signedIn.account,
                                    call.request.hash);
  if (isKnown) world.accountPlayers.PlayAs(change, call, eProgress::OfAccount);
}

// ---- Reading

// The account's copy as games read it; null if there is none. One that can't be read counts as none, and is put aside: the
// next device sends its own.
json CloudCopies::Read(Transaction& change, const std::string& account) {
  const json copy = database.One("SELECT data, stats, hash FROM backup WHERE account = ?", account);
  if (copy.is_null()) return copy;
  const json data = json::parse(copy["data"].get<std::string>(), nullptr, false);
  const json stats = json::parse(copy["stats"].get<std::string>(), nullptr, false);
  if (data.is_object() && stats.is_object()) return {{"userData", data}, {"userStats", stats}, {"dataHash", copy["hash"]}};
  std::fprintf(stderr, "the copy of account %s can't be read\n", account.c_str());
  change.Run("UPDATE OR REPLACE backup SET account = ? WHERE account = ?", account + ".broken", account);
  return {};
}

json CloudCopies::GetCopy(Transaction& change, Call& call) {
  const std::string account = world.accounts.SignedInWith(call, call.Asked("accessToken"));
  const json copy = Read(change, account);
  // An answer, since a refusal would take back that a copy was put aside.
  if (copy.is_null()) return {{"statusCode", NotThere}, {"message", "no copy yet"}};
  const bool isKnown = copy["dataHash"] == call.request.hash;  // then the game plays on with it
  if (isKnown) world.accountPlayers.PlayAs(change, call, eProgress::OfAccount);
  return {{"data", copy}};
}

// The player has chosen the copy, and this device gives up its own progress.
json CloudCopies::TakeCopy(Transaction& change, Call& call) {
  const std::string account = world.accounts.SignedInWith(call, call.Text("accessToken"));
  const json copy = Read(change, account);
  if (copy.is_null()) throw Refusal{NotThere, "no copy yet"};
  world.accountPlayers.PlayAs(change, call, eProgress::OfAccount);
  return {{"data", {{"userid", call.player}, {"dataHash", copy["dataHash"]}}}};
}

// ---- Writing

static void CheckProgress(const json& data) {
  if (!data.is_object()) throw Refusal{Invalid, "data"};
  for (const json& amount : data.value("resInt", json::array()))
    if (!amount.is_number_integer() || amount < 0) throw Refusal{Invalid, "resInt"};
}

json CloudCopies::PostCopy(Transaction& change, Call& call) {
  const std::string account = world.accounts.SignedInWith(call, call.Text("accessToken"));
  const json& data = call.body["data"];
  const json& stats = call.body["stats"];
  CheckProgress(data);

  // Only a game that knows the newest copy may write over it. A game that sends the same data again repeats its call, and is
  // answered as before.
  const json copy = Read(change, account);
  std::string hash = world.NewId();
  const bool isUnknown = !copy.is_null() && copy["dataHash"] != call.request.hash;
  if (isUnknown) {
    if (copy["userData"] != data) throw Refusal{NotApproved, "hash not match"};
    hash = copy["dataHash"];
  }
  world.accountPlayers.PlayAs(change, call, eProgress::OfCaller);
  world.profiles.Save(change, call, data);  // rankings always show what the copy holds
  change.Run("INSERT OR REPLACE INTO backup VALUES(?, ?, ?, ?, ?)", account, call.player, data.dump(),
             stats.is_object() ? stats.dump() : "{}", hash);
  return {{"data", {{"userid", call.player}, {"dataHash", hash}}}};
}

}  // namespace home
