// ResourceWords.cpp: the table of all sources, with their words.
#include "services/analytics/ResourceWords.h"

#include <algorithm>

#include "engine/core/Map.h"
#include "engine/core/Text.h"
#include "services/analytics/TrackingEnums.h"

// ---- The table

namespace {
using Reason = eTEarnLocation;
// One row ties together the ways to name where a thing came from: the reason in the game's code,
// the currencyType with its key, and the words of the tables. SourceOf goes from a place and a
// reason to the key, and ConvertToResourceTypeReason goes from the key to the words.
// ConvertSourceToItemReason uses the rows merely to learn whether a key is known. What players
// spend has no rows here: its reasons go through SINKS or ConvertSinkToItemReason.
struct Source {
  Reason reason;  // None: callers know this source only by its key
  eCurrencyType currencyType;
  // Empty in the rows whose currencyType says everything. FindSource never returns those.
  const char* key;
  const char* place;           // the word of the tables
  const char* type = nullptr;  // the type in the tables, if it isn't the usual one of the currencyType
};
// Both searches take the first row that fits, so the order matters. Several reasons may share a
// key: revive, Revive and AddShot all lead to "revive". On the way back FindSource sees just the
// first of these rows, so rows with the same currencyType and key must have the same words. A row
// with the reason None can be found by its key alone.
constexpr Source SOURCES[] = {
    {Reason::shop, eCurrencyType::SHOP, "", ""},
    {Reason::subscription, eCurrencyType::SUB, "", ""},
    {Reason::signin_data, eCurrencyType::SIGNIN, "", ""},
    {Reason::Cheat, eCurrencyType::CHEAT, "", ""},

    {Reason::air_booster, eCurrencyType::PROGRESSION, "air_booster", "Air Chest"},
    {Reason::best_level, eCurrencyType::PROGRESSION, "best_level", "Best Level"},
    {Reason::buy_booster, eCurrencyType::PROGRESSION, "buy_booster", "Buy Booster"},
    {Reason::buy_power, eCurrencyType::PROGRESSION, "buy_power", "Buy Power"},
    {Reason::None, eCurrencyType::PROGRESSION, "challenge", "Challenge"},
    {Reason::collection_completed, eCurrencyType::PROGRESSION, "collection_completed", "Collection"},
    {Reason::dailybonus_rewards, eCurrencyType::PROGRESSION, "daily_bonus_rewards", "Daily Bonus"},
    {Reason::None, eCurrencyType::PROGRESSION, "daily_bonus_rewards2", "Daily Bonus 2"},
    {Reason::freecoin, eCurrencyType::PROGRESSION, "free_coin", "Free Coin"},
    {Reason::level_chest, eCurrencyType::PROGRESSION, "level_chest", "Level Chest"},
    {Reason::level_coin, eCurrencyType::PROGRESSION, "level_coin", "Level"},
    {Reason::wingame, eCurrencyType::PROGRESSION, "level_coin", "Level"},
    {Reason::level_complete_chest, eCurrencyType::PROGRESSION, "level_complete_chest", "Progress Chest"},
    {Reason::login_rewards, eCurrencyType::PROGRESSION, "login_rewards", "Login Rewards"},
    {Reason::luckyspin, eCurrencyType::PROGRESSION, "lucky_spin", "Lucky Spin"},
    {Reason::None, eCurrencyType::PROGRESSION, "lucky_spin_vip", "Lucky Spin VIP"},
    {Reason::None, eCurrencyType::PROGRESSION, "mailbox_mission_pass", "Mailbox: Mission Pass"},
    {Reason::None, eCurrencyType::PROGRESSION, "mailbox_team_help", "Mailbox: Team Help"},
    {Reason::None, eCurrencyType::PROGRESSION, "mailbox_team_help_pack", "Mailbox: Team Help Pack"},
    {Reason::None, eCurrencyType::PROGRESSION, "mailbox_team_offer", "Mailbox: Team Offer"},
    {Reason::mailbox, eCurrencyType::PROGRESSION, "mailbox_unknown", "Mailbox: Unknown"},
    {Reason::None, eCurrencyType::PROGRESSION, "mailbox_update_version", "Mailbox: Update Version"},
    {Reason::None, eCurrencyType::PROGRESSION, "play_ads", "Play Ads"},
    {Reason::ranking, eCurrencyType::PROGRESSION, "ranking_player", "Ranking - Top Users"},
    {Reason::None, eCurrencyType::PROGRESSION, "ranking_team", "Ranking - Top Teams"},
    {Reason::None, eCurrencyType::PROGRESSION, "revert_card", "Revert Card"},
    {Reason::revive, eCurrencyType::PROGRESSION, "revive", "Revive"},
    {Reason::Revive, eCurrencyType::PROGRESSION, "revive", "Revive"},
    {Reason::AddShot, eCurrencyType::PROGRESSION, "revive", "Revive"},
    {Reason::star_chest, eCurrencyType::PROGRESSION, "star_chest", "Star Chest"},
    {Reason::team_help, eCurrencyType::PROGRESSION, "team_help", "Team: Help"},
    {Reason::None, eCurrencyType::PROGRESSION, "team_help_pack", "Team: Help Pack"},
    {Reason::unlock, eCurrencyType::PROGRESSION, "unlock", "Tutorial"},
    {Reason::None, eCurrencyType::PROGRESSION, "update_version", "Update Version"},
    {Reason::welcomegift, eCurrencyType::PROGRESSION, "welcome_gift", "Welcome Gift"},

    {Reason::event_archeryarena, eCurrencyType::EVENT, "event_archery_arena", "Archery Arena"},
    {Reason::None, eCurrencyType::EVENT, "event_balloon_rise", "Balloon Rise"},
    {Reason::event_challenge, eCurrencyType::EVENT, "event_challenge", "Challenge"},
    {Reason::event_chestchase, eCurrencyType::EVENT, "event_chest_chase", "Chest Chase"},
    {Reason::event_collectitems, eCurrencyType::EVENT, "event_collect_items", "Tropical Rush"},
    {Reason::None, eCurrencyType::EVENT, "event_collection_album", "Collection Album"},
    {Reason::event_duckrace, eCurrencyType::EVENT, "event_duck_race", "Duck Race"},
    {Reason::event_festival, eCurrencyType::EVENT, "event_festival", "Festival"},
    {Reason::None, eCurrencyType::EVENT, "event_golden_crown", "Golden Crown"},
    {Reason::None, eCurrencyType::EVENT, "event_ice", "Ice"},
    {Reason::event_instant, eCurrencyType::EVENT, "event_instant", "Instant Showdown"},
    {Reason::None, eCurrencyType::EVENT, "event_knight_challenge", "Knight Challenge"},
    {Reason::None, eCurrencyType::EVENT, "event_lantern_streak", "Lantern Streak"},
    {Reason::event_lava, eCurrencyType::EVENT, "event_lava", "Lava"},
    {Reason::None, eCurrencyType::EVENT, "event_lucky_spin_wheel", "Lucky Spin Wheel"},
    {Reason::None, eCurrencyType::EVENT, "event_pinatas", "Pinata"},
    {Reason::event_quest, eCurrencyType::EVENT, "event_quest", "Quest"},
    {Reason::None, eCurrencyType::EVENT, "event_team_chest", "Team Chest"},
    {Reason::None, eCurrencyType::EVENT, "event_team_chest_league", "Team Chest League"},
    {Reason::None, eCurrencyType::EVENT, "event_tournament", "Tournament Pass"},
    {Reason::event_userleague, eCurrencyType::EVENT, "event_user_league", "User League"},
    {Reason::weekly_contest, eCurrencyType::EVENT, "event_weekly_contest", "Weekly Contest"},
    {Reason::event_winstreak, eCurrencyType::EVENT, "event_win_streak", "Win Streak"},
    {Reason::None, eCurrencyType::EVENT, "event_tournament_pass", "Pass Line", "Tournament Pass"},
    {Reason::None, eCurrencyType::EVENT, "event_tournament_free", "Free Line", "Tournament Pass"},
    {Reason::None, eCurrencyType::EVENT, "event_tournament_free_pass", "Free Line / Pass Line", "Tournament Pass"},
    {Reason::None, eCurrencyType::EVENT, "event_mission_pass_pass", "Pass Line", "Mission Pass"},
    {Reason::None, eCurrencyType::EVENT, "event_mission_pass_free", "Free Line", "Mission Pass"},
    {Reason::event_missionpass, eCurrencyType::EVENT, "event_mission_pass_free_pass", "Free Line / Pass Line", "Mission Pass"},

    {Reason::allin_offer, eCurrencyType::OFFER, "offer_all_in_one_total", "All In One Total"},
    {Reason::None, eCurrencyType::OFFER, "offer_all_in_pack_1", "All In One 1"},
    {Reason::None, eCurrencyType::OFFER, "offer_all_in_pack_2", "All In One 2"},
    {Reason::None, eCurrencyType::OFFER, "offer_break_the_bank", "Break The Bank"},
    {Reason::None, eCurrencyType::OFFER, "offer_cloudy_hapiness", "Cloudy Hapiness"},
    {Reason::combopack, eCurrencyType::OFFER, "offer_combo_pack", "Combo Pack"},
    {Reason::sevendays_offer, eCurrencyType::OFFER, "offer_cute_pack", "Cute 7 Days"},
    {Reason::dailybonus_ads, eCurrencyType::OFFER, "offer_daily_bonus_ads", "Daily Bonus Ads"},
    {Reason::daily_offer_ads, eCurrencyType::OFFER, "offer_daily_offer", "Daily Offer"},
    {Reason::discountpack, eCurrencyType::OFFER, "offer_discount_pack", "Discount Pack"},
    {Reason::lose_offer, eCurrencyType::OFFER, "offer_dont_give_up", "Don't Give Up"},
    {Reason::endless, eCurrencyType::OFFER, "offer_endless_sale", "Endless Sale"},
    {Reason::endless2, eCurrencyType::OFFER, "offer_endless_sale_2", "Endless Sale 2"},
    {Reason::None, eCurrencyType::OFFER, "offer_extremely_hard", "Extremely Hard"},
    {Reason::festival_pack, eCurrencyType::OFFER, "offer_festival_pack", "Festival Pack"},
    {Reason::None, eCurrencyType::OFFER, "offer_flash_sale", "Flash Sale"},
    {Reason::None, eCurrencyType::OFFER, "offer_happy_easter", "Happy Easter"},
    {Reason::hard_offer, eCurrencyType::OFFER, "offer_hard_level", "Hard Level"},
    {Reason::clear_offer, eCurrencyType::OFFER, "offer_level_clear", "Level Clear"},
    {Reason::None, eCurrencyType::OFFER, "offer_lucky_draw", "Lucky Draw"},
    {Reason::None, eCurrencyType::OFFER, "offer_majestic_pack", "Majestic 7 Days"},
    {Reason::maxed_out, eCurrencyType::OFFER, "offer_maxed_out", "Maxed Out"},
    {Reason::None, eCurrencyType::OFFER, "offer_noble_pack", "Noble 7 Days"},
    {Reason::pack_pickone, eCurrencyType::OFFER, "offer_pick_one", "Pick One"},
    {Reason::piggy_bank, eCurrencyType::OFFER, "offer_piggy_bank", "Piggy Bank"},
    {Reason::progress_pack_offer, eCurrencyType::OFFER, "offer_progress_pack", "Progress Pack"},
    {Reason::promotionpack, eCurrencyType::OFFER, "offer_promotion_pack", "Promotion Pack"},
    {Reason::purchase_bonus, eCurrencyType::OFFER, "offer_purchase_bonus", "Purchase Bonus"},
    {Reason::None, eCurrencyType::OFFER, "offer_puzzle_sale", "Puzzle Sale"},
    {Reason::remove_ads_combo, eCurrencyType::OFFER, "offer_remove_ads_combo", "Remove Ads Combo"},
    {Reason::None, eCurrencyType::OFFER, "offer_special", "Special Offer"},
    {Reason::starterpack, eCurrencyType::OFFER, "offer_starter_pack", "Starter Pack"},
    {Reason::None, eCurrencyType::OFFER, "offer_super_hard", "Super Hard"},
    {Reason::supersale_pack, eCurrencyType::OFFER, "offer_super_sale", "Super Sale"},
    {Reason::teampack, eCurrencyType::OFFER, "offer_team_gift", "Team Gift"},
    {Reason::None, eCurrencyType::OFFER, "offer_team_pack", "Team Pack"},
    {Reason::travel_deal_offer, eCurrencyType::OFFER, "offer_travel_deal", "Travel Deal"},
    {Reason::weekendsale, eCurrencyType::OFFER, "offer_weekend_pack", "Weekend Pack"},
    {Reason::welcomeback, eCurrencyType::OFFER, "offer_welcome_pack", "Welcome Pack"},
};
}  // namespace

// Words for reasons to spend. A reason needs an entry here when its words differ from what Titled
// would make of it: "revive" must become "Play Level", not "Revive", and "use_bomb" must become
// "Buy Bomb", not "Use Bomb".
static const Map<std::string, std::string> SINKS = {
    {"use_bomb", "Buy Bomb"},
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
    {"cheat", "Cheat"},
};

// Both the type and the key must fit: "event_lava" is found as EVENT but not as OFFER. An empty
// key finds nothing, although some rows have one. The result points into the constant table, so it
// stays valid; it is null if no row fits.
static const Source* FindSource(eCurrencyType currencyType, const std::string& key) {
  const auto* source = std::ranges::find_if(
      SOURCES, [&](const Source& each) { return each.currencyType == currencyType && !key.empty() && each.key == key; });
  return source == std::end(SOURCES) ? nullptr : source;
}

// ---- From the reason to the key

// Was the reason made from the name of an event? See ReasonOf.
static bool IsMadeFromEvent(eTEarnLocation reason) { return reason > ReasonOf(eDynamicEventType()); }

// Some places are sources by themselves, whatever the reason is.
static eCurrencyType CurrencyTypeOf(eTLocationType location) {
  switch (location) {
    case eTLocationType::shop: return eCurrencyType::SHOP;
    case eTLocationType::sub: return eCurrencyType::SUB;
    case eTLocationType::signin: return eCurrencyType::SIGNIN;
    case eTLocationType::Cheat: return eCurrencyType::CHEAT;
    // NONE means that the place doesn't settle it, and SourceOf must look at the reason. Events
    // and offers come here, too.
    default: return eCurrencyType::NONE;
  }
}

// Goes from the surest rule to the weakest: a place that is a source by itself, the one pair of
// place and reason with a meaning of its own, the table, and at last a guess from the place. The
// order matters, since each step returns at once.
TrackSourceInfo ResourceWords::SourceOf(eTLocationType location, eTEarnLocation reason) {
  const eCurrencyType ofPlace = CurrencyTypeOf(location);
  // The reason is dropped here. In the shop, even level_chest is reported as SHOP without a key.
  if (ofPlace != eCurrencyType::NONE) return {ofPlace};
  // This must come before the search in the table, where ranking stands for "ranking_player", a
  // PROGRESSION source. Only together with the place Event does it mean the league of teams.
  const bool isLeagueOfTeams = location == eTLocationType::Event && reason == eTEarnLocation::ranking;
  if (isLeagueOfTeams) return {eCurrencyType::EVENT, "event_team_chest_league"};
  const auto* source = std::ranges::find(SOURCES, reason, &Source::reason);
  // None has to be ruled out, because many rows carry it. The search would stop at the first of
  // them and report a source without a reason as "challenge".
  const bool isInTable = reason != eTEarnLocation::None && source != std::end(SOURCES);
  // The row's currencyType wins over the place: level_chest is PROGRESSION even if the location is
  // offer.
  if (isInTable) return {source->currencyType, source->key};
  // Here the reason is None or has no row, so the place picks between OFFER and EVENT. A reason
  // made from an event's name passes that name on as the key, from which WordOfNewEvent can make a
  // word later. Other reasons leave the key empty.
  const eCurrencyType usual = location == eTLocationType::offer ? eCurrencyType::OFFER : eCurrencyType::EVENT;
  return {usual, IsMadeFromEvent(reason) ? NameOf(reason) : ""};
}

// ---- From the key to the words of the tables

static std::string TrimmedKey(const std::string& text) { return std::string(Text::Trim(text)); }

// "buy_booster" becomes "Buy Booster". Words in capitals stay as they are.
static std::string Titled(const std::string& key) {
  std::vector<std::string> parts = Text::Split(key, '_');
  for (std::string& part : parts) {
    // Parts without small letters, such as "VIP" or "2", equal their upper form and are left
    // alone; so are empty parts between two underscores. Thus "lucky_spin_VIP" becomes "Lucky Spin
    // VIP", but "lucky_spin_vip" becomes "Lucky Spin Vip".
    const bool isInCapitals = part == Text::Upper(part);
    if (isInCapitals) continue;
    const std::string firstLetter = Text::Cut(part, 1);
    // The rest starts after firstLetter's own size, so no byte is lost or doubled if that letter
    // takes more than one.
    part = Text::Upper(firstLetter) + Text::Lower(part.substr(firstLetter.size()));
  }
  return Text::Join(parts, " ");
}

// A newer event that the table lacks gets a word from its name: "event_my_bells" becomes "My Bells".
static std::string WordOfNewEvent(const std::string& key) {
  // A key that can't be read as a reason counts as None.
  const bool isEvent = IsMadeFromEvent(Parse<eTEarnLocation>(key).value_or(eTEarnLocation::None));
  // Cuts off everything up to the first underscore. Without an underscore, find returns npos, and
  // npos + 1 wraps to 0, so the whole key is kept.
  return isEvent ? Titled(key.substr(key.find('_') + 1)) : "";
}

// Gives the type first and the place second. EVENT with "event_duck_race" becomes "Event Play" and
// "Duck Race", while "event_mission_pass_free" becomes "Mission Pass" and "Free Line", because its
// row has a type of its own.
ResourceWords::SourceWords ResourceWords::ConvertToResourceTypeReason(eCurrencyType currencyType, const std::string& reason) {
  // The table is compared letter by letter, so spaces around the key would hide its row.
  const std::string key = TrimmedKey(reason);
  const Source* source = FindSource(currencyType, key);
  // Must come before the switch, which would call these rows "Event Play". As both passes have a
  // "Pass Line", nobody could then tell which one was meant.
  if (source && source->type) return {source->type, source->place};
  switch (currencyType) {
    case eCurrencyType::SHOP: return {"Shop", ""};
    case eCurrencyType::SUB: return {"Subscription", ""};
    case eCurrencyType::SIGNIN: return {"Signin", "Login Social"};
    case eCurrencyType::CHEAT: return {"Cheat", ""};
    // An unknown key still counts as progress, but with an empty place. New events aren't looked
    // for here, since SourceOf reports them as EVENT or OFFER.
    case eCurrencyType::PROGRESSION: return {"Progress", source ? source->place : ""};
    case eCurrencyType::EVENT: return {"Event Play", source ? source->place : WordOfNewEvent(key)};
    // New events need their word here as well: SourceOf returns OFFER with the event's name if the
    // place is an offer.
    case eCurrencyType::OFFER: return {"Event Offer", source ? source->place : WordOfNewEvent(key)};
    default: return {};
  }
}

// Reasons that SINKS lacks still get readable words from Titled: "buy_power" becomes "Buy Power".
// So a new reason to spend works without an entry.
std::string ResourceWords::ConvertToSinkLocation(const std::string& reason) {
  const std::string key = TrimmedKey(reason);
  const std::string* location = SINKS.Find(key);
  return location ? *location : Titled(key);
}

// ---- From the key to the words of the reports

ResourceWords::ItemWords ResourceWords::ConvertSourceToItemReason(const TrackSourceInfo& info) {
  const bool isPaidByVideo = info.priceType == ePriceType::Ads;
  const std::string key = TrimmedKey(info.reason);
  switch (info.currencyType) {
    // A video changes only the first word; the second stays "purchase".
    case eCurrencyType::SHOP: return {isPaidByVideo ? "watch_ad" : "coin_pack", "purchase"};
    case eCurrencyType::PROGRESSION: {
      // Asked before the key, so a lucky spin paid by a video is "watch_ad", not "play_event".
      if (isPaidByVideo) return {"watch_ad", "reward"};
      // The table lists these three as PROGRESSION, but the reports count them as events. They
      // have rows, so without this test they would become "play_level".
      const bool isEvent = key == "challenge" || key == "lucky_spin" || key == "lucky_spin_vip";
      if (isEvent) return {"play_event", "reward"};
      // Any key with a PROGRESSION row counts as play of a level, even "team_help" or
      // "welcome_gift". The exception is "update_version", which gets an empty first word, as
      // unknown keys do. "mailbox_update_version" is another key and remains "play_level".
      const bool isLevel = FindSource(info.currencyType, key) && key != "update_version";
      return {isLevel ? "play_level" : "", "reward"};
    }
    // Neither the key nor the way of paying matters for events, so even one that the table lacks
    // is reported fully.
    case eCurrencyType::EVENT: return {"play_event", "reward"};
    case eCurrencyType::OFFER:
      // The price sets both words: Ads gives "watch_ad" and "purchase", Free gives "coin_pack" and
      // "reward", and other prices give "coin_pack" and "purchase".
      return {isPaidByVideo ? "watch_ad" : "coin_pack", info.priceType == ePriceType::Free ? "reward" : "purchase"};
    case eCurrencyType::SUB: return {"coin_pack", "purchase"};
    // SIGNIN, CHEAT and NONE have no words in the reports.
    default: return {};
  }
}

ResourceWords::ItemWords ResourceWords::ConvertSinkToItemReason(const std::string& reason) {
  const std::string key = TrimmedKey(reason);
  // Whole keys are compared, so "buy_thunderbolt" can't be taken for "buy_thunder", and the order
  // of the list doesn't matter. All boosters share the same pair of words; which one was bought
  // isn't told here.
  for (const char* booster : {"bomb", "rainbow", "thunder", "laser", "thunderbolt", "rocket", "colorbrush"})
    if (key == std::string("buy_") + booster) return {"buy_booster", "boost"};
  if (key == "revive") return {"revive", "revive"};
  if (key == "create_team") return {"team", "team"};
  // Other reasons, such as "play_challenge" or "exchange_card", get empty words. Unlike
  // ConvertToSinkLocation, this makes up none from the key.
  return {};
}
