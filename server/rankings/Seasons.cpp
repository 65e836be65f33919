#include "rankings/Seasons.h"

#include <algorithm>
#include <climits>

#include "World.h"
#include "teams/TeamHeads.h"

namespace home {

// The place of a player or a team in a ranking; 0 if it isn't there.
template <class Entry>
static int PlaceOf(const std::vector<Entry>& ranking, const std::string& id) {
  const auto own = std::ranges::find(ranking, id, &Entry::id);
  return own == ranking.end() ? 0 : int(own - ranking.begin()) + 1;
}

static std::vector<Player> OnlyFrom(const std::string& country, std::vector<Player> ranking) {
  std::erase_if(ranking, [&](const Player& each) { return each.country != country; });
  return ranking;
}

// ---- Prizes

// The cause by which the gift for a ranking is known. `end` is the last second of the month.
static std::string CauseOf(int64_t end, Gift::eSource ranking) {
  const char* name = ranking == Gift::GlobalRank ? "global" : ranking == Gift::LocalRank ? "local" : "team";
  return "season-" + MonthOf(end) + "-" + name;
}

// `place` is 0 for somebody who isn't in the ranking.
static void PayForPlace(World& world, Transaction& change, const std::string& player, int64_t end, Gift::eSource ranking,
                        int place) {
  if (place == 0) return;
  // Each entry holds for the places up to `to`, and the last one for all others.
  for (const json& prize : world.content.Read("rewards.json").at("places")) {
    if (place > prize.value("to", INT_MAX)) continue;
    world.gifts.Give(change, player,
                     {CauseOf(end, ranking),
                      ranking,
                      prize.at("items"),
                      {{"rank", std::to_string(place)}, {"starttime", std::to_string(MonthStart(end))}}});
    return;
  }
}

void Seasons::PayPrizes(Transaction& change, const std::string& player) {
  const json last = database.One(
      "SELECT CAST(strftime('%s', MAX(month) || '-01', '+1 month') AS INTEGER) - 1 AS second FROM season "
      "JOIN player ON id = season.player WHERE id = ? AND username <> '' AND month <= ?",
      player, MonthOf(Now(), -1));
  if (!last["second"].is_number()) return;  // the player has no name yet, or is new this month
  const int64_t end = last["second"];
  if (world.gifts.Had(player, CauseOf(end, Gift::GlobalRank))) return;
  if (!world.content.Read("rewards.json").contains("places")) return;  // a designer's mistake: the prizes come once it is mended

  const std::string country = database.One("SELECT country FROM player WHERE id = ?", player)["country"];
  const std::vector<Player> all = world.rankings.OfPlayers(end);
  PayForPlace(world, change, player, end, Gift::GlobalRank, PlaceOf(all, player));
  PayForPlace(world, change, player, end, Gift::LocalRank, PlaceOf(OnlyFrom(country, all), player));
  PayForPlace(world, change, player, end, Gift::TeamRank, PlaceOf(world.rankings.OfTeams(end), world.teams.Of(player)));
}

// ---- News for the teams

void Seasons::TellRanks(Transaction& change, const std::string& room, const std::vector<Player>& members) {
  constexpr int PLACES = 10;
  const int64_t end = MonthStart(Now()) - 1;
  const json told = database.One("SELECT month FROM told WHERE room = ?", room);
  const bool isNewTeam = told.is_null();
  if (!isNewTeam && told["month"] == MonthOf(end)) return;
  change.Run("INSERT OR REPLACE INTO told VALUES(?, ?)", room, MonthOf(end));
  ChooseHeads(world, change);  // a month's end is also when a head who stays away is replaced
  if (isNewTeam) return;

  const std::vector<Player> all = world.rankings.OfPlayers(end), local = OnlyFrom(world.options.country, all);
  for (const Player& each : members) {
    const int place = PlaceOf(all, each.id), localPlace = PlaceOf(local, each.id);
    const bool isAmongAll = place >= 1 && place <= PLACES, isAmongLocal = localPlace >= 1 && localPlace <= PLACES;
    if (!isAmongAll && !isAmongLocal) continue;
    const json body = {{"nid", REACHED_RANK},
                       {"userId", each.id},
                       {"name", each.name},
                       {"lv", 0},
                       {"rank", isAmongAll ? place : localPlace},
                       {"note", isAmongAll ? "total" : "normal"}};
    world.chat.Say(change, room, each.id, ROOM_NOTICE, body, Now());
  }
}

}  // namespace home
