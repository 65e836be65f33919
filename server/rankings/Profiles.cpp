/*
 * Answers the calls by which a game reads its player's profile, reports it, and asks for its
 * country. A report passes the hash check first. Save then writes name, country and pictures, each
 * only where it differs, and hands stars and level on to Players. News closes the answer with what
 * the table holds by then.
 */
#include "rankings/Profiles.h"

#include "World.h"

namespace home {

Profiles::Profiles(World& world) : Part(world) {
  world.calls.Add("GET", "/api/user", this, &Profiles::GetProfile);
  world.calls.Add("POST", "/api/user/postUser", this, &Profiles::PostProfile);
  world.calls.Add("GET", "/convert/ip", this, &Profiles::GetCountry, Calls::eCallers::Anybody);  // asked before the first login
}

json Profiles::GetProfile(Transaction&, Call& call) {
  const json profile = database.One(
      "SELECT id AS userid, username, avatarId, frameId, country AS countryCode, totalStar, levelMax, "
      "league FROM player WHERE id = ?",
      call.player);
  return {{"userData", profile}, {"serverTime", Now()}};
}

json Profiles::PostProfile(Transaction& change, Call& call) {
  world.cloudCopies.CheckHash(call);
  Save(change, call, call.body);
  return News(call.player);
}

// Reads the name from the table, not from the report. After a refused name the game thus hears the
// old one.
json Profiles::News(const std::string& player) {
  const json row = database.One("SELECT username FROM player WHERE id = ?", player);
  return {{"data", {{"notifyMark", world.gifts.NotifyMark(player)}, {"username", row["username"]}}}};
}

void Profiles::Save(Transaction& change, const Call& call, const json& profile) {
  constexpr int MOST_PICTURES = 9999, MOST_LEAGUES = 100;
  const std::string& player = call.player;
  const std::string name = Words::Trimmed(TextOf(profile, "username")), country = TextOf(profile, "countryCode");
  // A name that fails the check is passed over, and the rest of the profile is still saved.
  if (world.words.IsGoodName(name)) {
    const int changed = change.Run("UPDATE player SET username = ?1 WHERE id = ?2 AND username <> ?1",
                                   world.playerNames.NameFor(player, name), player);
    // Runs only if the row really changed, so a repeated report with the same name doesn't set it
    // off.
    if (changed > 0) world.playerNames.OnChanged(change);
  }
  // Both sides are compared in lower case, the form in which codes are stored: "DE" after "de"
  // changes nothing.
  if (country.size() == 2)
    change.Run("UPDATE player SET country = lower(?1) WHERE id = ?2 AND country <> lower(?1)", country, player);
  // The three values are compared as one row, so a single difference writes all of them.
  change.Run(
      "UPDATE player SET avatarId = ?1, frameId = ?2, league = ?3 WHERE id = ?4 AND (avatarId, frameId, league) <> (?1, ?2, ?3)",
      NumberOf(profile, "avatarId", 0, MOST_PICTURES), NumberOf(profile, "frameId", 0, MOST_PICTURES),
      NumberOf(profile, "league", 0, MOST_LEAGUES), player);
  const int stars = int(NumberOf(profile, "totalStar", 0, ProgressLimits::MOST_STARS));
  const int level = int(NumberOf(profile, "levelMax", 0, Team::HIGHEST_LEVEL));
  world.players.SaveScore(change, call, stars, level);
}

json Profiles::GetCountry(Transaction&, Call&) {
  const std::string country = world.options.isCountryKnown ? world.options.country : "";
  return {{"countryCode", country}, {"country_code", country}, {"country", country}, {"status", "success"}};
}

}  // namespace home
