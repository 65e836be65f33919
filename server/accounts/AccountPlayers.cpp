#include "accounts/AccountPlayers.h"

#include <cassert>

#include "World.h"

namespace home {

void AccountPlayers::PlayAs(Transaction& change, Call& call, const std::string& account, eProgress goesOn) {
  assert(!call.player.empty());  // the account would get nobody as its player
  const std::string former = call.player, player = PlayerOf(change, account, former);
  if (player == former) return;
  if (goesOn == eProgress::OfCaller) {
    world.helpRequests.KeepCards(change, player);
    world.players.HandOnBest(change, former, player);
  }
  change.Run("UPDATE account SET player = ? WHERE id = ?", player, call.account);
  call.player = player;

  const bool isStillPlayed = database.Has("SELECT id FROM account WHERE player = ?", former);  // by another account
  if (isStillPlayed) return;
  LeaveBehind(change, former, player, goesOn);
  // In a family that takes turns at one computer, each sign-out has made a new guest. This guest is gone now, and no longer
  // counts.
  if (world.limits.Count(change, call.Person(), "turn")) world.limits.TakeBack(change, call.Person(), "guest");
}

// The account's player. If there is none yet, the caller's player becomes that one, or a new player where another account
// has taken it.
std::string AccountPlayers::PlayerOf(Transaction& change, const std::string& account, const std::string& caller) {
  const std::string known = database.One("SELECT player FROM account WHERE id = ?", account)["player"];
  if (!known.empty()) return known;
  const bool isTaken = database.Has("SELECT id FROM account WHERE player = ? AND kind <> 'guest'", caller);
  const std::string player = isTaken ? world.players.Add(change) : caller;
  change.Run("UPDATE account SET player = ? WHERE id = ?", player, account);
  return player;
}

void AccountPlayers::PartGuests(Transaction& change, const std::string& player, const std::string& staying) {
  for (const json& row : database.Rows("SELECT id FROM account WHERE kind = 'guest' AND player = ? AND id <> ?", player, staying))
    BeginAnew(change, row["id"]);
}

void AccountPlayers::BeginAnew(Transaction& change, const std::string& guest) {
  change.Run("UPDATE account SET player = ? WHERE id = ?", world.players.Add(change), guest);
  change.Run("DELETE FROM link WHERE guest = ?", guest);
  world.accounts.LogOut(change, guest);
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
