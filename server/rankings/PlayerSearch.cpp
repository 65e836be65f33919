/*
 * Turns a typed name into an account id for signing in, or into one player for an administrator's
 * order. Signing in takes the exactly written account, then the oldest similar one, and asks
 * PlayerNames last. An order must fit a single player: InOrder filters the rows of All, and Only
 * refuses if none or several remain. Nothing here writes to the database.
 */
#include "rankings/PlayerSearch.h"

#include <unicode/normalizer2.h>

#include <algorithm>

#include "World.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

// Empty typed text matches nothing, not even an empty name. Otherwise it would fit each guest,
// since All gives guests an empty account name.
static bool HasSameLetters(const std::string& name, const std::string& typed) {
  return !typed.empty() && PlayerText::ToCompare(name) == PlayerText::ToCompare(typed);
}

// Servers from before 1 January 2027 let several accounts differ only in capitals. Then the one that is written exactly so is found,
// or else the oldest.
std::string PlayerSearch::AccountCalled(const std::string& typed) {
  std::string similar;
  for (const json& row : database.Rows("SELECT id, subject FROM account WHERE kind <> 'guest' ORDER BY created, rowid")) {
    if (row["subject"] == typed) return row["id"];
    // Rows come oldest first, so the first similar one is kept. The loop still goes on, because an
    // exact one may follow: with accounts Anna and then anna, typing "anna" finds the second.
    if (similar.empty() && HasSameLetters(row["subject"], typed)) similar = row["id"];
  }
  if (!similar.empty()) return similar;
  const std::string player = world.playerNames.PlayerCalled(typed);
  // PlayerCalled gives "" for an unknown name, and an account with which nobody has played has no
  // player id either. The last condition keeps these two from matching.
  const json account = database.One("SELECT id FROM account WHERE kind <> 'guest' AND player = ? AND player <> ''", player);
  return account.is_null() ? "" : account["id"];
}

// ---- For the administrator

std::vector<PlayerSearch::Found> PlayerSearch::All() {
  constexpr const char* ACCOUNTS =
      "SELECT account.player, account.id AS account, subject AS name, IFNULL(username, '') AS username, "
      "IFNULL(levelMax, 0) AS levelMax FROM account LEFT JOIN player ON account.player = player.id WHERE kind <> 'guest'";
  // Without IFNULL, one account with a NULL player would keep NOT IN from being true for any row,
  // and no guest would be listed.
  constexpr const char* GUESTS =
      "SELECT id AS player, '' AS account, '' AS name, username, levelMax FROM player "
      "WHERE username <> '' AND id NOT IN (SELECT IFNULL(player, '') FROM account WHERE kind <> 'guest')";
  std::vector<json> rows = database.Rows(ACCOUNTS);
  std::ranges::copy(database.Rows(GUESTS), std::back_inserter(rows));
  std::vector<Found> all;
  for (const json& row : rows) all.push_back({row["player"], row["account"], row["name"], row["username"], row["levelMax"]});
  return all;
}

static std::string WithoutAccents(const std::string& name) {
  std::string apart, letters;
  icu::StringByteSink<std::string> sink(&apart);
  UErrorCode error = U_ZERO_ERROR;
  icu::Normalizer2::getNFDInstance(error)->normalizeUTF8(0, name, sink, nullptr, error);
  for (char32_t letter : Text::Characters(apart))
    if (!Text::IsMark(letter)) Text::Append(letters, letter);
  return letters;
}

// The administrator may have no key for "é". So "jose" also means José, and where there is a Jose, too, both are listed.
static bool IsSimilar(const std::string& name, const std::string& typed) {
  return HasSameLetters(WithoutAccents(name), WithoutAccents(typed));
}

// As a shell reads it. Players choose these names, so whatever could do something in a terminal must not reach it.
static std::string Quoted(const std::string& name) {
  std::string quoted = "'";
  for (char32_t letter : Text::Characters(name)) {
    // A quote can't stand inside single quotes, so the text is closed, an escaped quote added, and
    // the text opened again: O'Neil becomes 'O'\''Neil'.
    if (letter == U'\'') quoted += "'\\''";
    else Text::Append(quoted, Text::IsControl(letter) ? U'?' : letter);
  }
  return quoted + "'";
}

static PlayerSearch::Found Only(const std::vector<PlayerSearch::Found>& found, const std::string& name) {
  if (found.empty()) throw Refusal{NotThere, "nobody is called " + Quoted(name)};
  if (found.size() == 1) return found[0];
  std::string list = "Several players are called so. Type both names of the one whom you mean:";
  for (const PlayerSearch::Found& each : found)
    list += "\n  " + Quoted(each.name) + " " + Quoted(each.seenAs) + "   level " + std::to_string(each.level);
  throw Refusal{Exists, list};
}

PlayerSearch::Found PlayerSearch::InOrder(const Call& call, const char* member, eAmong among) {
  const std::string name = call.Text(member), seenAs = call.Text("seenAs");
  const bool hasBothNames = call.body.contains("seenAs");
  const std::string seen = world.playerNames.PlayerCalled(name);
  auto fits = [&](const Found& each) {
    const bool isAccountCalledSo = IsSimilar(each.name, name);
    const bool isSeenSo = IsSimilar(each.seenAs, name) || (!seen.empty() && each.player == seen);
    if (!hasBothNames) return isAccountCalledSo || isSeenSo;
    // A guest has no account name, so an empty first name together with a second one means a
    // guest.
    const bool isGuestMeant = name.empty() && each.account.empty();
    return (isAccountCalledSo || isGuestMeant) && IsSimilar(each.seenAs, seenAs);
  };

  std::vector<Found> found;
  for (const Found& each : All()) {
    if (fits(each)) found.push_back(each);
    // Similar names may still be several, such as Jose and José, so an exact pair replaces all
    // found before and ends the search. It is also the way to reach an account whose player has no
    // visible name, because IsSimilar never matches empty typed text.
    const bool isExact = hasBothNames && each.name == name && each.seenAs == seenAs;
    if (!isExact) continue;
    found = {each};
    break;
  }
  if (among == eAmong::Accounts) {
    // Guests go before Only counts, so a guest of the same name doesn't make an order for an
    // account ambiguous.
    const size_t guests = std::erase_if(found, [](const Found& each) { return each.account.empty(); });
    if (guests > 0 && found.empty()) throw Refusal{NotThere, Quoted(hasBothNames ? seenAs : name) + " plays without an account"};
  }
  return Only(found, name);
}

}  // namespace home
