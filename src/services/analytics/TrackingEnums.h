// TrackingEnums.h: the words of statistics for what the player earns and spends, where, and
// why. The names of the members are sent as they are.
#pragma once
#include "engine/types/Fields.h"

enum class eDynamicEventType : int;

ENUM(eTResource, None = -1, coin, bomb, tnt, clock, hammer, thunder, colours, rocket, double_festival, star)
ENUM(eTLocationType, Cheat = -2, None = -1, shop, progression, Event, offer, signin, sub, ingame, collection)
ENUM(eTSpendReason, None = -1, buy_bomb, buy_tnt, buy_clock, buy_hammer, buy_horseshoe, buy_rocket, buy_colours, use_booster,
     use_power, revive, create_team, refill, join_event_instant, buy_gun)
ENUM(eTEarnLocation, Cheat = -2, None = -1, shop, level_chest, star_chest, luckyspin, freecoin, team_help, mailbox,
     collection_completed, welcomegift, ranking, level_coin, level_complete_chest, dailybonus_rewards, buy_booster, buy_power,
     revive, weekly_contest, air_booster, best_level, unlock, login_rewards, event_festival, event_quest, event_challenge,
     event_missionpass, event_userleague, event_duckrace, event_lava, event_instant, event_collectitems, event_chestchase,
     event_pearl, event_winstreak, piggy_bank, maxed_out, weekendsale, starterpack, festival_pack, pack_pickone, endless, endless2,
     teampack, promotionpack, purchase_bonus, welcomeback, combopack, discountpack, supersale_pack, dailybonus_ads,
     remove_ads_combo, lose_offer, hard_offer, daily_offer_ads, clear_offer, sevendays_offer, allin_offer, progress_pack_offer,
     travel_deal_offer, signin_data, subscription, wingame, AddShot, Revive, getgunfrag, event_archeryarena)

// Rewards of an event have a word that is made from the event's name: MyBells gives
// "event_my_bells". Older events have their words above.
constexpr eTEarnLocation ReasonOf(eDynamicEventType kind) { return eTEarnLocation(1000 + int(kind)); }
