#include "accounts/AccountPlayers.h"

#include <cassert>

#include "World.h"

namespace home {

std::string AccountPlayers::Of(const std::string& account) {
  return database.One("SELECT IFNULL(player, '') AS player FROM account WHERE id = ?", account)["player"];
}

void AccountPlayers::PlayAs(Transaction& change, Call& call, eProgress goesOn) {
  assert(!call.signedIn.account.empty());
  if (call.signedIn.isSettled) return;
  const std::string former = Of(call.account), known = Of(call.signedIn.account);
  call.player = known;
  if (known.empty()) call.player = former.empty() ? world.players.Add(change) : former;
  change.Run("UPDATE account SET player = ? WHERE id = ?", call.player, call.signedIn.account);
  change.Run("UPDATE account SET player = '' WHERE id = ?", call.account);  // The guest gets a new one when it needs it.
  world.accounts.Settle(change, call);
  if (known.empty()) return;

  // Games from before 2 January 2027 make a new guest with each sign-out. Where a family takes turns at one computer, these
  // don't count.
  if (world.limits.Count(change, call.Person(), "turn")) world.limits.TakeBack(change, call.Person(), "guest");
  if (goesOn == eProgress::OfCaller) world.helpRequests.KeepCards(change, known);
  if (former.empty()) return;
  if (goesOn == eProgress::OfCaller) world.players.HandOnBest(change, former, known);
  LeaveBehind(change, former, known, goesOn);
}

// The account leaves the player `former` and goes on as `player`. The order matters: each step needs
// what later ones take away.
void AccountPlayers::LeaveBehind(Transaction& change, const std::string& former, const std::string& player, eProgress goesOn) {
  // Prizes go by the present teams and points of both.
  for (const std::string& each : {former, player}) {
    world.seasons.PayPrizes(change, each);
    world.teamEvents.PayPrizes(change, each);
  }
  // The team: if the player takes it over, there is nothing left to leave. Otherwise the former player's cards come back by
  // mail now.
  if (goesOn == eProgress::OfAccount) world.helpRequests.KeepCards(change, former);
  world.teams.TakeOver(change, former, player);
  world.teams.Leave(change, former);
  // Messages and mail, with those that the steps above have brought.
  world.chat.Rename(change, former, player);
  world.gifts.HandOn(change, former, player, goesOn == eProgress::OfCaller ? Gifts::eGoesOn::From : Gifts::eGoesOn::To);
  world.players.Forget(change, former);
}

}  // namespace home
