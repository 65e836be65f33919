#include "services/analytics/TrackingEnums.h"

#include "engine/core/Text.h"
#include "startup/config/LiveOpsEnums.h"

NAMES_OF(eTResource, None, coin, bomb, tnt, clock, hammer, thunder, colours, rocket, double_festival, star)
NAMES_OF(eTLocationType, Cheat, None, shop, progression, Event, offer, signin, sub, ingame, collection)
NAMES_OF(eTSpendReason, None, buy_bomb, buy_tnt, buy_clock, buy_hammer, buy_horseshoe, buy_rocket, buy_colours, use_booster,
         use_power, revive, create_team, refill, join_event_instant, buy_gun)

namespace Words {
NAMES_OF(eTEarnLocation, Cheat, None, shop, level_chest, star_chest, luckyspin, freecoin, team_help, mailbox, collection_completed,
         welcomegift, ranking, level_coin, level_complete_chest, dailybonus_rewards, buy_booster, buy_power, revive, weekly_contest,
         air_booster, best_level, unlock, login_rewards, event_festival, event_quest, event_challenge, event_missionpass,
         event_userleague, event_duckrace, event_lava, event_instant, event_collectitems, event_chestchase, event_pearl,
         event_winstreak, piggy_bank, maxed_out, weekendsale, starterpack, festival_pack, pack_pickone, endless, endless2, teampack,
         promotionpack, purchase_bonus, welcomeback, combopack, discountpack, supersale_pack, dailybonus_ads, remove_ads_combo,
         lose_offer, hard_offer, daily_offer_ads, clear_offer, sevendays_offer, allin_offer, progress_pack_offer, travel_deal_offer,
         signin_data, subscription, wingame, AddShot, Revive, getgunfrag, event_archeryarena)
}

// "MyBells" is "event_my_bells".
static std::string WordOf(const std::string& kind) {
  std::string word = "event";
  for (size_t i = 0; i < kind.size(); i++) {
    bool begins = i == 0 || (isupper(kind[i]) && !isupper(kind[i - 1]));
    word += (begins ? "_" : "") + std::string(1, char(tolower(kind[i])));
  }
  return word;
}

const EnumInfo& NamesOf(eTEarnLocation) {
  static const EnumInfo all = [] {
    EnumInfo names = Words::NamesOf(eTEarnLocation());
    for (const EnumInfo::Member& kind : NamesOf(eDynamicEventType()).members)
      if (kind.value > 0) names.members.push_back({WordOf(kind.name), int64_t(ReasonOf(eDynamicEventType(kind.value)))});
    return names;
  }();
  return all;
}
