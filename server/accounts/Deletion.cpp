#include "accounts/Deletion.h"

#include "World.h"
#include "framework/util/PlayerText.h"

namespace home {

Deletion::Deletion(World& world) : Part(world) {
  world.calls.Add("DELETE", "/userData", this, &Deletion::DeleteSelf);
  world.calls.Add("POST", "/home/deleteplayer", this, &Deletion::DeletePlayer, Calls::eCallers::Anybody);
}

// A player deletes all data, and the account if there is one.
json Deletion::DeleteSelf(Transaction& change, Call& call) {
  const std::string token = call.Text("accessToken");
  const bool hasAccount = !token.empty() && !world.accounts.IsGone(token);  // the call may be repeated
  if (hasAccount) {
    const std::string account = world.accounts.LinkTo(change, call, token);
    world.accountPlayers.PlayAs(change, call, account, eProgress::OfCaller);
    DeleteAccount(change, account);
  }
  DeleteCallersPlayer(change, call);
  return json::object();
}

// For the administrator: the same for a player who is gone. The player is named as others see her. Nobody else can be called
// so, except for players who haven't played since names became unique.
json Deletion::DeletePlayer(Transaction& change, Call& call) {
  if (!world.IsOwner(call.request)) throw Refusal{NotApproved, "only the user who runs the server may do this"};
  const std::string name = PlayerText::ToCompare(call.Text("player"));
  std::vector<std::string> found;
  for (const json& each : database.Rows("SELECT id, username FROM player WHERE username <> ''"))
    if (PlayerText::ToCompare(each["username"].get<std::string>()) == name) found.push_back(each["id"]);
  if (found.empty()) throw Refusal{NotThere, "no player is called so"};
  if (found.size() > 1) throw Refusal{Exists, "several players are called so; each gets a name of her own as she plays again"};

  call.player = found[0];
  const std::string written = world.players.NameOf(call.player);
  for (const json& each : database.Rows("SELECT id FROM account WHERE kind <> 'guest' AND player = ?", call.player))
    DeleteAccount(change, each["id"]);
  DeleteCallersPlayer(change, call);
  return {{"done", written + " is deleted."}};
}

void Deletion::DeleteAccount(Transaction& change, const std::string& account) {
  for (const char* sql : {"DELETE FROM signin WHERE account = ?", "DELETE FROM devicekey WHERE account = ?",
                          "DELETE FROM backup WHERE account IN (?1, ?1 || '.broken')", "DELETE FROM link WHERE social = ?",
                          "DELETE FROM account WHERE id = ?"})
    change.Run(sql, account);
}

void Deletion::DeleteCallersPlayer(Transaction& change, const Call& call) {
  world.accountPlayers.PartGuests(change, call.player, call.account);  // the player's other devices begin anew
  const std::string player = call.player, name = world.players.NameOf(player), team = world.teams.Of(player);
  world.players.Forget(change, player);
  // What others could still read of the player goes, too.
  world.teams.Forget(change, player, team);
  world.chat.Forget(change, player);
  world.mateAnswers.Forget(change, player);
  world.gifts.ForgetSender(change, name);
  // And so does the database's copy. Each new copy takes a moment in which all others wait. Somebody who deletes again and
  // again has to wait for the next one.
  if (world.limits.Count(change, call.Person(), "deletion")) change.Then([this] { database.RenewCopy(); });
}

}  // namespace home
