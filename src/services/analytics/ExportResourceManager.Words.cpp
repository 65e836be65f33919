// ExportResourceManager.Words.cpp: the words for places from which things come and to
// which they go. Designers see the right ones.
#include "services/analytics/ExportResourceManager.h"

#include "engine/core/Text.h"
#include "services/analytics/TrackingEnums.h"

using Words = Map<std::string, std::string>;

// These keys do two jobs. ConvertToResourceTypeReason takes the word from here, and
// ConvertSourceToItemReason takes a key's presence as a sign of "play_level". So a new key that
// has nothing to do with levels needs an exception there, as "update_version" has. No word is made
// from the name of a key that is missing here.
static const Words PROGRESS = {{"air_booster", "Air Chest"},
                               {"best_level", "Best Level"},
                               {"buy_booster", "Buy Booster"},
                               {"buy_power", "Buy Power"},
                               {"challenge", "Challenge"},
                               {"collection_completed", "Collection"},
                               {"daily_bonus_rewards", "Daily Bonus"},
                               {"daily_bonus_rewards2", "Daily Bonus 2"},
                               {"free_coin", "Free Coin"},
                               {"level_chest", "Level Chest"},
                               {"level_coin", "Level"},
                               {"level_complete_chest", "Progress Chest"},
                               {"login_rewards", "Login Rewards"},
                               {"lucky_spin", "Lucky Spin"},
                               {"lucky_spin_vip", "Lucky Spin VIP"},
                               {"mailbox_mission_pass", "Mailbox: Mission Pass"},
                               {"mailbox_team_help", "Mailbox: Team Help"},
                               {"mailbox_team_help_pack", "Mailbox: Team Help Pack"},
                               {"mailbox_team_offer", "Mailbox: Team Offer"},
                               {"mailbox_unknown", "Mailbox: Unknown"},
                               {"mailbox_update_version", "Mailbox: Update Version"},
                               {"play_ads", "Play Ads"},
                               {"ranking_player", "Ranking - Top Users"},
                               {"ranking_team", "Ranking - Top Teams"},
                               {"revert_card", "Revert Card"},
                               {"revive", "Revive"},
                               {"star_chest", "Star Chest"},
                               {"team_help", "Team: Help"},
                               {"team_help_pack", "Team: Help Pack"},
                               {"unlock", "Tutorial"},
                               {"update_version", "Update Version"},
                               {"welcome_gift", "Welcome Gift"}};

// WordIn looks here first, so an entry is needed where the name alone would give the wrong word:
// "event_collect_items" would become "Collect Items" instead of "Tropical Rush". Keys of PASSES
// don't need an entry, because that list is asked before the result of this one is used.
static const Words EVENTS = {{"event_archery_arena", "Archery Arena"},
                             {"event_balloon_rise", "Balloon Rise"},
                             {"event_challenge", "Challenge"},
                             {"event_chest_chase", "Chest Chase"},
                             {"event_collect_items", "Tropical Rush"},
                             {"event_collection_album", "Collection Album"},
                             {"event_duck_race", "Duck Race"},
                             {"event_festival", "Festival"},
                             {"event_golden_crown", "Golden Crown"},
                             {"event_ice", "Ice"},
                             {"event_instant", "Instant Showdown"},
                             {"event_knight_challenge", "Knight Challenge"},
                             {"event_lantern_streak", "Lantern Streak"},
                             {"event_lava", "Lava"},
                             {"event_lucky_spin_wheel", "Lucky Spin Wheel"},
                             {"event_pinatas", "Pinata"},
                             {"event_quest", "Quest"},
                             {"event_team_chest", "Team Chest"},
                             {"event_team_chest_league", "Team Chest League"},
                             {"event_tournament", "Tournament Pass"},
                             {"event_user_league", "User League"},
                             {"event_weekly_contest", "Weekly Contest"},
                             {"event_win_streak", "Win Streak"}};

// For rewards of the two passes, the tables name the pass instead of "Event Play".
static const Map<std::string, ExportResourceManager::Pair> PASSES = {
    {"event_tournament_pass", {"Tournament Pass", "Pass Line"}},
    {"event_tournament_free", {"Tournament Pass", "Free Line"}},
    {"event_tournament_free_pass", {"Tournament Pass", "Free Line / Pass Line"}},
    {"event_mission_pass_pass", {"Mission Pass", "Pass Line"}},
    {"event_mission_pass_free", {"Mission Pass", "Free Line"}},
    {"event_mission_pass_free_pass", {"Mission Pass", "Free Line / Pass Line"}}};

// The keys are not the names of the reasons; ORIGINS connects the two. The reason lose_offer, for
// example, has the key "offer_dont_give_up" and is shown as "Don't Give Up". Changing a key here
// means changing it in ORIGINS, too.
static const Words OFFERS = {{"offer_all_in_one_total", "All In One Total"},
                             {"offer_all_in_pack_1", "All In One 1"},
                             {"offer_all_in_pack_2", "All In One 2"},
                             {"offer_break_the_bank", "Break The Bank"},
                             {"offer_cloudy_hapiness", "Cloudy Hapiness"},
                             {"offer_combo_pack", "Combo Pack"},
                             {"offer_cute_pack", "Cute 7 Days"},
                             {"offer_daily_bonus_ads", "Daily Bonus Ads"},
                             {"offer_daily_offer", "Daily Offer"},
                             {"offer_discount_pack", "Discount Pack"},
                             {"offer_dont_give_up", "Don't Give Up"},
                             {"offer_endless_sale", "Endless Sale"},
                             {"offer_endless_sale_2", "Endless Sale 2"},
                             {"offer_extremely_hard", "Extremely Hard"},
                             {"offer_festival_pack", "Festival Pack"},
                             {"offer_flash_sale", "Flash Sale"},
                             {"offer_happy_easter", "Happy Easter"},
                             {"offer_hard_level", "Hard Level"},
                             {"offer_level_clear", "Level Clear"},
                             {"offer_lucky_draw", "Lucky Draw"},
                             {"offer_majestic_pack", "Majestic 7 Days"},
                             {"offer_maxed_out", "Maxed Out"},
                             {"offer_noble_pack", "Noble 7 Days"},
                             {"offer_pick_one", "Pick One"},
                             {"offer_piggy_bank", "Piggy Bank"},
                             {"offer_progress_pack", "Progress Pack"},
                             {"offer_promotion_pack", "Promotion Pack"},
                             {"offer_purchase_bonus", "Purchase Bonus"},
                             {"offer_puzzle_sale", "Puzzle Sale"},
                             {"offer_remove_ads_combo", "Remove Ads Combo"},
                             {"offer_special", "Special Offer"},
                             {"offer_starter_pack", "Starter Pack"},
                             {"offer_super_hard", "Super Hard"},
                             {"offer_super_sale", "Super Sale"},
                             {"offer_team_gift", "Team Gift"},
                             {"offer_team_pack", "Team Pack"},
                             {"offer_travel_deal", "Travel Deal"},
                             {"offer_weekend_pack", "Weekend Pack"},
                             {"offer_welcome_pack", "Welcome Pack"}};

// An entry is needed only where the word differs from what Titled makes of the key. "use_bomb"
// would become "Use Bomb" without one. "revive" is "Play Level" here but "Revive" in PROGRESS, so
// the two lists can't be joined.
static const Words SINKS = {{"use_bomb", "Buy Bomb"},
                            {"use_laser", "Buy Laser"},
                            {"use_rocket", "Buy Rocket"},
                            {"use_thunder", "Buy Thunder"},
                            {"use_thunderbolt", "Buy ThunderBolt"},
                            {"use_rainbow", "Buy Rainbow"},
                            {"use_colorbrush", "Buy ColorBrush"},
                            {"revive", "Play Level"},
                            {"play_challenge", "Play Challenge"},
                            {"buy_challenge_hint", "Challenge Hint"},
                            {"exchange_card", "Exchange Card"},
                            {"create_team", "Create Team"},
                            {"signin_data", "Login Social"},
                            {"cheat", "Cheat"}};

// ---- The words above for the reasons that GameData knows. Expenses use the name of their reason as it is

static constexpr std::pair<eTLocationType, eCurrencyType> LOCATIONS[] = {{eTLocationType::shop, eCurrencyType::SHOP},
                                                                         {eTLocationType::sub, eCurrencyType::SUB},
                                                                         {eTLocationType::signin, eCurrencyType::SIGNIN},
                                                                         {eTLocationType::Cheat, eCurrencyType::CHEAT}};

namespace {
// Connects a reason with the list that holds its word and with the key in that list. For SHOP,
// SUB, SIGNIN and CHEAT the key isn't read, as ConvertToResourceTypeReason has fixed words for
// them.
struct Origin {
  eTEarnLocation reason;
  eCurrencyType currencyType;
  const char* key;
};
using enum eCurrencyType;
using Reason = eTEarnLocation;
// A key must stand in the list of its type: PROGRESS for PROGRESSION, EVENTS or PASSES for EVENT,
// and OFFERS for OFFER. Several reasons may share a key, as revive, Revive and AddShot do, and
// they then become one place in the tables. The search takes the first row of a reason, so a
// second row for it would have no effect.
constexpr Origin ORIGINS[] = {{Reason::shop, SHOP, ""},
                              {Reason::subscription, SUB, ""},
                              {Reason::signin_data, SIGNIN, ""},
                              {Reason::Cheat, CHEAT, ""},

                              {Reason::level_chest, PROGRESSION, "level_chest"},
                              {Reason::star_chest, PROGRESSION, "star_chest"},
                              {Reason::luckyspin, PROGRESSION, "lucky_spin"},
                              {Reason::freecoin, PROGRESSION, "free_coin"},
                              {Reason::team_help, PROGRESSION, "team_help"},
                              {Reason::mailbox, PROGRESSION, "mailbox_unknown"},
                              {Reason::collection_completed, PROGRESSION, "collection_completed"},
                              {Reason::welcomegift, PROGRESSION, "welcome_gift"},
                              {Reason::ranking, PROGRESSION, "ranking_player"},
                              {Reason::level_coin, PROGRESSION, "level_coin"},
                              {Reason::wingame, PROGRESSION, "level_coin"},
                              {Reason::level_complete_chest, PROGRESSION, "level_complete_chest"},
                              {Reason::dailybonus_rewards, PROGRESSION, "daily_bonus_rewards"},
                              {Reason::buy_booster, PROGRESSION, "buy_booster"},
                              {Reason::buy_power, PROGRESSION, "buy_power"},
                              {Reason::revive, PROGRESSION, "revive"},
                              {Reason::Revive, PROGRESSION, "revive"},
                              {Reason::AddShot, PROGRESSION, "revive"},
                              {Reason::air_booster, PROGRESSION, "air_booster"},
                              {Reason::best_level, PROGRESSION, "best_level"},
                              {Reason::unlock, PROGRESSION, "unlock"},
                              {Reason::login_rewards, PROGRESSION, "login_rewards"},

                              {Reason::weekly_contest, EVENT, "event_weekly_contest"},
                              {Reason::event_festival, EVENT, "event_festival"},
                              {Reason::event_quest, EVENT, "event_quest"},
                              {Reason::event_challenge, EVENT, "event_challenge"},
                              {Reason::event_missionpass, EVENT, "event_mission_pass_free_pass"},
                              {Reason::event_userleague, EVENT, "event_user_league"},
                              {Reason::event_duckrace, EVENT, "event_duck_race"},
                              {Reason::event_lava, EVENT, "event_lava"},
                              {Reason::event_instant, EVENT, "event_instant"},
                              {Reason::event_collectitems, EVENT, "event_collect_items"},
                              {Reason::event_chestchase, EVENT, "event_chest_chase"},
                              {Reason::event_winstreak, EVENT, "event_win_streak"},
                              {Reason::event_archeryarena, EVENT, "event_archery_arena"},

                              {Reason::piggy_bank, OFFER, "offer_piggy_bank"},
                              {Reason::maxed_out, OFFER, "offer_maxed_out"},
                              {Reason::weekendsale, OFFER, "offer_weekend_pack"},
                              {Reason::starterpack, OFFER, "offer_starter_pack"},
                              {Reason::festival_pack, OFFER, "offer_festival_pack"},
                              {Reason::pack_pickone, OFFER, "offer_pick_one"},
                              {Reason::endless, OFFER, "offer_endless_sale"},
                              {Reason::endless2, OFFER, "offer_endless_sale_2"},
                              {Reason::teampack, OFFER, "offer_team_gift"},
                              {Reason::promotionpack, OFFER, "offer_promotion_pack"},
                              {Reason::purchase_bonus, OFFER, "offer_purchase_bonus"},
                              {Reason::welcomeback, OFFER, "offer_welcome_pack"},
                              {Reason::combopack, OFFER, "offer_combo_pack"},
                              {Reason::discountpack, OFFER, "offer_discount_pack"},
                              {Reason::supersale_pack, OFFER, "offer_super_sale"},
                              {Reason::dailybonus_ads, OFFER, "offer_daily_bonus_ads"},
                              {Reason::remove_ads_combo, OFFER, "offer_remove_ads_combo"},
                              {Reason::lose_offer, OFFER, "offer_dont_give_up"},
                              {Reason::hard_offer, OFFER, "offer_hard_level"},
                              {Reason::daily_offer_ads, OFFER, "offer_daily_offer"},
                              {Reason::clear_offer, OFFER, "offer_level_clear"},
                              {Reason::sevendays_offer, OFFER, "offer_cute_pack"},
                              {Reason::allin_offer, OFFER, "offer_all_in_one_total"},
                              {Reason::progress_pack_offer, OFFER, "offer_progress_pack"},
                              {Reason::travel_deal_offer, OFFER, "offer_travel_deal"}};
}  // namespace

// Was the reason made from the name of an event? See ReasonOf.
static bool IsMadeFromEvent(eTEarnLocation reason) { return reason > ReasonOf(eDynamicEventType()); }

// The tests go from the strongest to the weakest: the location, one special pair, the reason, and
// at last a guess from the location. The result is meant for ConvertToResourceTypeReason and
// ConvertSourceToItemReason, which turn its type and key into words.
TrackSourceInfo ExportResourceManager::SourceOf(eTLocationType location, eTEarnLocation reason) {
  // These locations decide alone. What comes from the shop is SHOP, even if its reason has a row
  // in ORIGINS.
  for (const auto& [place, type] : LOCATIONS)
    if (place == location) return {type};
  // This must come before the search, because ORIGINS has ranking as PROGRESSION with
  // "ranking_player". Without this line, a ranking reward from an event would be shown as "Ranking
  // - Top Users" under "Progress".
  if (location == eTLocationType::Event && reason == eTEarnLocation::ranking) return {EVENT, "event_team_chest_league"};
  const Origin* origin = std::ranges::find(ORIGINS, reason, &Origin::reason);
  if (origin != std::end(ORIGINS)) return {origin->currencyType, origin->key};
  // A reason without a row belongs to an offer if the location says so, or else to an event. If it
  // was made from an event, its own name serves as the key, and WordIn can build a word from it.
  // So a new event needs no row in ORIGINS.
  return {location == eTLocationType::offer ? OFFER : EVENT, IsMadeFromEvent(reason) ? NameOf(reason) : ""};
}

// "buy_booster" becomes "Buy Booster". Words in capitals stay as they are.
static std::string Titled(const std::string& key) {
  std::vector<std::string> parts = Text::Split(key, '_');
  for (std::string& part : parts) {
    // A part without letters, such as "2", equals its upper form and stays as it is, too. A part
    // in mixed case is changed: "iOS" becomes "Ios".
    const bool isInCapitals = part == Text::Upper(part);
    if (isInCapitals) continue;
    const std::string firstLetter = Text::Cut(part, 1);
    // The rest starts behind as many bytes as Cut has returned, and not simply behind one, so a
    // first letter of several bytes is neither split nor repeated.
    part = Text::Upper(firstLetter) + Text::Lower(part.substr(firstLetter.size()));
  }
  return Text::Join(parts, " ");
}

// The word for this key. A newer event that the list lacks gets one from its name: "event_my_bells" becomes "My Bells".
static std::string WordIn(const Words& words, const std::string& key) {
  if (const std::string* word = words.Find(key)) return *word;
  // The name is made only for a key that can be parsed as a reason made from an event. Other
  // unknown keys give "", so a misspelled key shows up as a missing word. Everything up to the
  // first underscore is dropped. Without an underscore, find returns npos, adding 1 gives 0, and
  // the whole key is used.
  return IsMadeFromEvent(Parse<eTEarnLocation>(key).value_or(eTEarnLocation::None)) ? Titled(key.substr(key.find('_') + 1)) : "";
}

static std::string Trimmed(const std::string& text) { return std::string(Text::Trim(text)); }

// Gives the two words for a source: the group, and the place within it. The reason is a key as
// SourceOf returns it. {PROGRESSION, "unlock"} becomes "Progress" and "Tutorial".
ExportResourceManager::Pair ExportResourceManager::ConvertToResourceTypeReason(eCurrencyType currencyType,
                                                                               const std::string& reason) {
  // The lists are searched for the exact key, so a space at either end would make the search fail.
  std::string key = Trimmed(reason);
  switch (currencyType) {
    case eCurrencyType::SHOP: return {"Shop", ""};
    case eCurrencyType::SUB: return {"Subscription", ""};
    case eCurrencyType::SIGNIN: return {"Signin", "Login Social"};
    case eCurrencyType::CHEAT: return {"Cheat", ""};
    case eCurrencyType::PROGRESSION: return {"Progress", PROGRESS.Get(key)};
    // A pass replaces both words, and not just the second: "event_tournament_free" gives
    // "Tournament Pass" and "Free Line", while "event_duck_race" gives "Event Play" and "Duck
    // Race". WordIn runs in both cases, as the fallback is built before Get is called.
    case eCurrencyType::EVENT: return PASSES.Get(key, {"Event Play", WordIn(EVENTS, key)});
    // WordIn's fallback works for offers, too: if the reason was made from an event and came from
    // an offer, it gets a word from its name.
    case eCurrencyType::OFFER: return {"Event Offer", WordIn(OFFERS, key)};
    default: return {};
  }
}

// Unlike a source, an expense always gets a word from its name if the list lacks it: "buy_hat"
// becomes "Buy Hat". So a new reason shows up in the table without a change here.
std::string ExportResourceManager::ConvertToSinkLocation(const std::string& reason) {
  std::string key = Trimmed(reason);
  const std::string* location = SINKS.Find(key);
  return location ? *location : Titled(key);
}

// Sorts the same sources into a few coarse kinds, with the way they were obtained as the second
// word. Here the price counts as well, which ConvertToResourceTypeReason doesn't look at.
ExportResourceManager::Pair ExportResourceManager::ConvertSourceToItemReason(const TrackSourceInfo& info) {
  const bool isPaidByVideo = info.priceType == ePriceType::Ads;
  const std::string key = Trimmed(info.reason);
  switch (info.currencyType) {
    case eCurrencyType::SHOP: return {isPaidByVideo ? "watch_ad" : "coin_pack", "purchase"};
    case eCurrencyType::PROGRESSION: {
      // The video goes before the key: a lucky spin that was paid with an ad is "watch_ad", and
      // not "play_event".
      if (isPaidByVideo) return {"watch_ad", "reward"};
      // These three keys are in PROGRESS, too. They must be tested before isLevel, or they would
      // count as "play_level".
      const bool isEvent = key == "challenge" || key == "lucky_spin" || key == "lucky_spin_vip";
      if (isEvent) return {"play_event", "reward"};
      // An update of the game is listed in PROGRESS for its word but isn't won in a level, so its
      // first word stays empty. The same happens to a key that PROGRESS lacks.
      const bool isLevel = PROGRESS.Contains(key) && key != "update_version";
      return {isLevel ? "play_level" : "", "reward"};
    }
    // The price makes no difference for events.
    case eCurrencyType::EVENT: return {"play_event", "reward"};
    case eCurrencyType::OFFER:
      // The two words are chosen separately. An offer for a video gives "watch_ad" and "purchase",
      // a free one "coin_pack" and "reward", and one with another price "coin_pack" and
      // "purchase".
      return {isPaidByVideo ? "watch_ad" : "coin_pack", info.priceType == ePriceType::Free ? "reward" : "purchase"};
    case eCurrencyType::SUB: return {"coin_pack", "purchase"};
    // SIGNIN and CHEAT end here, and both of their words stay empty.
    default: return {};
  }
}

// Expects the name of the reason, and not the word from ConvertToSinkLocation: "revive" is
// recognized here, "Play Level" isn't.
ExportResourceManager::Pair ExportResourceManager::ConvertSinkToItemReason(const std::string& reason) {
  std::string key = Trimmed(reason);
  // The names are those of the columns in EconomyAmounts, in small letters. "buy_rocket" fits and
  // gives "buy_booster" and "boost". "buy_booster" itself doesn't fit, because "booster" is not
  // one of the names.
  for (const char* booster : {"bomb", "rainbow", "thunder", "laser", "thunderbolt", "rocket", "colorbrush"})
    if (key == std::string("buy_") + booster) return {"buy_booster", "boost"};
  if (key == "revive") return {"revive", "revive"};
  if (key == "create_team") return {"team", "team"};
  // Other expenses, such as "exchange_card", get two empty words, although ConvertToSinkLocation
  // has a word for them.
  return {};
}
