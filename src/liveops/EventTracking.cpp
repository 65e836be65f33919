// EventTracking.cpp: the words by which analytics know events and offers.
#include "liveops/EventTracking.h"

#include "level/session/LevelStatus.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingManager.h"

namespace EventTracking {
using enum eDynamicEventType;
}

// Starts from the profile parameters and adds the caller's values one by one. Nearly every report
// about a calendar event ends here; only the offers about one level go around it.
void EventTracking::TrackEventOf(eDynamicEventType kind, const std::string& eventName, TrackingValues values) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(kind);
  if (!event) return;
  TrackingValues all = GameTracking::UserProfileParams();
  for (const auto& [key, value] : values) {
    // Only the key is compared, so the 0 inside DAY, USER_DAY and ORDER is never sent. With
    // {"milestone_endlesssale", 3} and DAY, the 3 is copied as it is, while "event_day" gets the
    // result of PassedTimeDay(). A caller can't send a day of its own under these keys, since it
    // would be replaced here.
    if (key == DAY.first) all.Set(key, event->PassedTimeDay());
    else if (key == USER_DAY.first) all.Set(key, event->Record().PlayedTimeDay());
    else if (key == ORDER.first) all.Set(key, event->Record().numJoinEvent);
    else all.Set(key, value);
  }
  TrackingManager::I->TrackEvent(eventName, all);
}

// Some kinds begin for the player in a way of their own, and report that themselves. They are missing here.
void EventTracking::TrackEventStart(eDynamicEventType kind) {
  // The names follow no common pattern (PurchaseBonus reports "EVENT_RECHARGE_START"), so they
  // can't be built from the kind. A kind that is neither here nor in the two branches below sends
  // nothing.
  static const Map<eDynamicEventType, const char*> STARTS = {{Festival, "EVENT_OFFER_FESTIVALOFFER_START"},
                                                             {Endless, "EVENT_OFFER_ENDLESSSALE_START"},
                                                             {Endless2, "EVENT_ENDLESSSALE2_START"},
                                                             {PurchaseBonus, "EVENT_RECHARGE_START"},
                                                             {ComboPack, "EVENT_COMBO_OFFER_START"},
                                                             {SuperSale, "EVENT_SUPERSALE_START"},
                                                             {PromotionPack, "EVENT_PROMOTION_DEAL_START"},
                                                             {MaxedOut, "EVENT_MAXED_OUT_START"},
                                                             {SpaceQuest, "EVENT_SPACE_QUEST_START"},
                                                             {DiscountPack, "EVENT_DISCOUNT_PACK_START"},
                                                             {DailyBonusAds, "EVENT_DAILY_ADS_PACK_START"},
                                                             {TopRacer, "EVENT_TOP_RACER_START"},
                                                             {TeamGift, "EVENT_TEAM_GIFT_START"}};
  // The pass stands outside the table because its report also carries an id, which has to be read
  // from its manager.
  if (kind == MissionPass) {
    const BaseDynamicEvent* pass = BaseDynamicEvent::Find(kind);
    // TrackEventOf does check for a manager, but CurrentEventId() is called before that, while the
    // arguments are built. Hence the check here.
    if (pass) TrackEventOf(kind, "EVENT_PASS_START", {{"pass_id", pass->CurrentEventId()}, DAY, ORDER});
  } else if (kind == PickOne) {
    // Sends the player's day in the event, where the kinds in the table send the event's day.
    TrackEventOf(kind, "EVENT_PICKONE_START", {USER_DAY, ORDER});
  } else if (const char* const* name = STARTS.Find(kind)) {
    // Find gives a pointer to the entry, null for an unknown kind, so the name is read through it.
    TrackEventOf(kind, *name, {DAY, ORDER});
  }
}

// Looks up the words for the kind, collects the keys that its report needs, and leaves it to
// TrackEventOf to fill in the days and the order.
void EventTracking::TrackEventBuy(eDynamicEventType kind, const std::string& packageName) {
  struct Words {
    const char *eventName, *key;
  };
  // Each kind has the name of its report and the key under which the package stands in it. Both
  // differ from kind to kind, so a new kind needs both. Kinds without an entry, such as Endless,
  // send nothing from here.
  static const Map<eDynamicEventType, Words> WORDS = {{Festival, {"EVENT_OFFER_FESTIVALOFFER", "package_Festival"}},
                                                      {PickOne, {"EVENT_PICKONE", "package_pickone"}},
                                                      {ComboPack, {"EVENT_COMBO_OFFER_BUY", "package_ComboOffers"}},
                                                      {SuperSale, {"EVENT_SUPERSALE_BUY", "package_SuperSale"}},
                                                      {PromotionPack, {"EVENT_PROMOTION_DEAL_BUY", "package_PromotionDeal"}},
                                                      {MaxedOut, {"EVENT_MAXED_OUT_BUY", "package_MaxedOut"}},
                                                      {DiscountPack, {"EVENT_DISCOUNT_PACK", "package_discount_pack"}},
                                                      {DailyBonusAds, {"EVENT_DAILY_ADS_PACK_BUY", "package_daily_ads"}},
                                                      {TeamGift, {"EVENT_TEAM_GIFT_BUY", "package_TeamGift"}},
                                                      {WelcomeBack, {"EVENT_WELCOME_BACK_BUY", "package_WelcomeBack"}}};
  const Words* words = WORDS.Find(kind);
  if (!words) return;
  TrackingValues values = {{words->key, packageName}};
  // These three lines choose which keys the report has; the zeros are replaced in TrackEventOf.
  // WelcomeBack ends up with the package and the order, MaxedOut with the package and the player's
  // day, and every other kind in the table with the package, both days and the order.
  if (kind != WelcomeBack) values.Set(USER_DAY.first, 0);
  if (kind != WelcomeBack && kind != MaxedOut) values.Set(DAY.first, 0);
  if (kind != MaxedOut) values.Set(ORDER.first, 0);
  TrackEventOf(kind, words->eventName, values);
}

// ---- Reports with values of their own

static const char* ResultOf(bool isWin) { return isWin ? "win" : "lose"; }

// Like the start of the pass, this needs the manager for the id before TrackEventOf looks for it
// again. The state of the pass goes out as "on" or "off", not as a bool.
void EventTracking::TrackMissionPassMilestone(int milestone, bool isUnlockedPass) {
  const BaseDynamicEvent* pass = BaseDynamicEvent::Find(MissionPass);
  if (pass)
    TrackEventOf(MissionPass, "EVENT_PASS_MILESTONE",
                 {{"pass_id", pass->CurrentEventId()},
                  {"milestone", milestone},
                  DAY,
                  USER_DAY,
                  ORDER,
                  {"pass_active", isUnlockedPass ? "on" : "off"}});
}
void EventTracking::TrackEventFestivalMilestone(const std::string& festivalType, int milestone) {
  TrackEventOf(Festival, "EVENT_TASK_MILESTONE",
               {{"event_task_type", festivalType}, {"milestone", milestone}, DAY, USER_DAY, ORDER});
}
// "sale_order" is the caller's own count and is sent unchanged. It is not the "event_order" that
// ORDER brings, which counts the windows joined.
void EventTracking::TrackEventFestivalSale(const std::string& festivalType, int milestone, int numBuyIAP) {
  TrackEventOf(Festival, "EVENT_TASK_SALE",
               {{"event_task_type", festivalType}, {"milestone", milestone}, DAY, USER_DAY, ORDER, {"sale_order", numBuyIAP}});
}
void EventTracking::TrackEventEndlessSale(int milestone) {
  TrackEventOf(Endless, "EVENT_OFFER_ENDLESSSALE", {{"milestone_endlesssale", milestone}, DAY, USER_DAY, ORDER});
}
// Shares the key "milestone_endlesssale" with TrackEventEndlessSale, so only the name of the
// report tells the two events apart.
void EventTracking::TrackEventEndless2(int milestone) {
  TrackEventOf(Endless2, "EVENT_ENDLESSSALE2", {{"milestone_endlesssale", milestone}, DAY, USER_DAY, ORDER});
}
void EventTracking::TrackEventPurchaseBonus(int milestone) {
  const BaseDynamicEvent* bonus = BaseDynamicEvent::Find(PurchaseBonus);
  // TrackEventOf only asks whether there is a manager. This report also needs the event to be
  // available, so a milestone outside that time is dropped.
  if (bonus && bonus->IsAvailable())
    TrackEventOf(PurchaseBonus, "EVENT_RECHARGE_MILESTONE", {{"milestone_recharge", milestone}, DAY, USER_DAY, ORDER});
}
// Carries the level alone: without the three keys, no day and no order are added.
void EventTracking::TrackEventQuest(int questLevel) { TrackEventOf(Quest, "EVENT_QUEST", {{"quest_level", questLevel}}); }
void EventTracking::TrackEventUserLeagueStart(const std::string& raceType, const std::string& currentLeague,
                                              const std::string& maxLeague) {
  TrackEventOf(UserLeague, "EVENT_RACE_START",
               {{"event_race_type", raceType}, {"current_league", currentLeague}, {"max_league", maxLeague}, ORDER});
}
// Score and rank are turned into text here, whereas the ends of CollectItems and WeeklyContest
// pass numbers under the same keys.
void EventTracking::TrackEventUserLeagueEnd(const std::string& raceType, int score, int rank, const std::string& league,
                                            const std::string& maxLeague) {
  TrackEventOf(UserLeague, "EVENT_RACE_END",
               {{"event_race_type", raceType},
                {"final_point", std::to_string(score)},
                {"final_rank", std::to_string(rank)},
                {"current_league", league},
                {"max_league", maxLeague},
                ORDER});
}
void EventTracking::TrackEventShowdownStart() { TrackEventOf(InstantShowdown, "EVENT_SHOWDOWN_START", {DAY, ORDER}); }
// "event_result" is "win" or "lose" here. TrackEventTopRacerEnd puts a rank under the same key, so
// its meaning depends on the name of the report.
void EventTracking::TrackEventShowdown(bool isWin, int numMatch, int totalWinCount) {
  TrackEventOf(
      InstantShowdown, "EVENT_SHOWDOWN",
      {USER_DAY, DAY, ORDER, {"event_matches", numMatch}, {"event_result", ResultOf(isWin)}, {"event_win_total", totalWinCount}});
}
// The result has a key of its own, "event_milestone_result", beside the milestone that it belongs
// to.
void EventTracking::TrackEventSpaceQuestMilestone(bool isWin, int numMatch, int levelChallenge) {
  TrackEventOf(SpaceQuest, "EVENT_SPACE_QUEST_MILESTONE",
               {USER_DAY,
                DAY,
                ORDER,
                {"event_matches", numMatch},
                {"event_milestone", levelChallenge},
                {"event_milestone_result", ResultOf(isWin)}});
}
void EventTracking::TrackEventDailyBonusAdsPackMilestone(int milestone) {
  TrackEventOf(DailyBonusAds, "EVENT_DAILY_ADS_PACK_MILETONES", {{"miletones_daily_ads", milestone}, DAY, USER_DAY, ORDER});
}
// Has the same keys as the report of the milestone above; a claim differs from it only by its
// name.
void EventTracking::TrackEventDailyBonusAdsPackClaim(int milestone) {
  TrackEventOf(DailyBonusAds, "EVENT_DAILY_ADS_PACK_CLAIM", {{"miletones_daily_ads", milestone}, DAY, USER_DAY, ORDER});
}
// The rank goes out as "event_result", and the wins so far as "event_win_total".
void EventTracking::TrackEventTopRacerEnd(int numMatch, int rank, int score, int totalWinCount) {
  TrackEventOf(TopRacer, "EVENT_TOP_RACER_END",
               {DAY,
                USER_DAY,
                {"event_matches", numMatch},
                {"event_result", rank},
                {"event_score", score},
                {"event_win_total", totalWinCount},
                ORDER});
}
// CollectItems isn't in the table of TrackEventStart, so its start is reported only by a call to
// this.
void EventTracking::TrackEventCollectItemsStart() { TrackEventOf(CollectItems, "EVENT_COLLECT_ITEMS_START", {DAY, ORDER}); }
void EventTracking::TrackEventCollectItemsEnd(int score, int rank) {
  TrackEventOf(CollectItems, "EVENT_COLLECT_ITEMS_END", {{"final_point", score}, {"final_rank", rank}, ORDER});
}
// Sends the order but no day, as does the end of the contest below.
void EventTracking::TrackEventWeeklyContestStart() { TrackEventOf(WeeklyContest, "EVENT_WEEKLY_CONTEST_START", {ORDER}); }
void EventTracking::TrackEventWeeklyContestEnd(int score, int rank) {
  TrackEventOf(WeeklyContest, "EVENT_WEEKLY_CONTEST_END", {{"final_point", score}, {"final_rank", rank}, ORDER});
}
// The days offline come from the caller, since the three keys that are filled in don't cover them.
void EventTracking::TrackEventWelcomeBackStart(int offlineTimeDay) {
  TrackEventOf(WelcomeBack, "EVENT_WELCOME_BACK_START", {{"user_offline", offlineTimeDay}, ORDER});
}

// ---- Offers about one level

static void TrackLevelOffer(const char* eventName, const char* key, const std::string& location, const std::string& packageName,
                            int order) {
  // These offers name no kind of event, so there is no manager to ask, and neither days nor
  // "event_order" are added. The profile parameters are the same as in TrackEventOf.
  TrackingValues values = GameTracking::UserProfileParams();
  // The level is read at the moment of the call and not passed in, so report the offer while its
  // level is still the current one.
  values.Set("level", LevelStatus::Now().LevelIndex);
  values.Set("location", location);
  values.Set("offer_order", order);
  // The key for the package differs for each offer, while level, location and order have the same
  // keys in all three.
  values.Set(key, packageName);
  TrackingManager::I->TrackEvent(eventName, values);
}

void EventTracking::TrackEventHardOffer(const std::string& location, const std::string& packageName, int order) {
  TrackLevelOffer("EVENT_OFFER_LEVEL_HARD", "package_HardOffer", location, packageName, order);
}
// The package stands under "package_LoseOffer", which can't be guessed from the name of the
// report.
void EventTracking::TrackEventKeepItUpOffer(const std::string& location, const std::string& packageName, int order) {
  TrackLevelOffer("EVENT_OFFER_KEEP_IT_UP", "package_LoseOffer", location, packageName, order);
}
void EventTracking::TrackEventLevelClearOffer(const std::string& location, const std::string& packageName, int order) {
  TrackLevelOffer("EVENT_OFFER_LEVEL_CLEAR", "package_LevelClear", location, packageName, order);
}
