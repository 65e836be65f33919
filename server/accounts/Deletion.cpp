#include "accounts/Deletion.h"

#include "World.h"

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
    const std::string account = world.accounts.SignedInWith(call, token);
    world.accountPlayers.PlayAs(change, call, eProgress::OfCaller);
    DeleteAccount(change, account);
    world.accounts.LeaveAccount(change, call);
  }
  DeleteCallersPlayer(change, call);
  return json::object();
}

// The administrator deletes the data of some player, and the player's account if there is one. Players can do that themselves in
// the game, but some have left for good.
json Deletion::DeletePlayer(Transaction& change, Call& call) {
  if (!world.IsOwner(call.request)) throw Refusal{NotApproved, "only the user who runs the server may do this"};
  const PlayerSearch::Found found = world.playerSearch.InOrder(call, "player", PlayerSearch::eAmong::Players);
  if (!found.account.empty()) DeleteAccount(change, found.account);
  call.player = found.player;
  const bool hasPlayed = !found.player.empty();
  if (hasPlayed) DeleteCallersPlayer(change, call);
  return {{"done", (found.seenAs.empty() ? found.name : found.seenAs) + " is deleted."}};
}

void Deletion::DeleteAccount(Transaction& change, const std::string& account) {
  for (const char* sql : {"DELETE FROM signin WHERE account = ?", "DELETE FROM devicekey WHERE account = ?",
                          "DELETE FROM backup WHERE account IN (?1, ?1 || '.broken')", "DELETE FROM account WHERE id = ?"})
    change.Run(sql, account);
}

void Deletion::DeleteCallersPlayer(Transaction& change, const Call& call) {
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
