// EventTracking.h: tells analytics what happens in events and offers of the calendar. services/analytics/GameTracking.h
// does the same for the rest of the game. Calls for events that have no manager send nothing.
//
// BaseDynamicEvent reports the start of each event, and GameIAP each purchase, so managers needn't do that.
#pragma once
#include "config/LiveOpsEnums.h"
#include "services/analytics/TrackingValues.h"

namespace EventTracking {
void TrackEventStart(eDynamicEventType kind);
void TrackEventBuy(eDynamicEventType kind, const std::string& packageName);

// Reports anything else that happens in an event. These three keys are filled in by themselves, so any value may stand with
// them: the event's day, the player's day in the event, and the number of windows that the player has joined.
//   TrackEventOf(eDynamicEventType::Endless, "EVENT_OFFER_ENDLESSSALE", {{"milestone_endlesssale", 3}, DAY, USER_DAY, ORDER});
void TrackEventOf(eDynamicEventType kind, const std::string& eventName, TrackingValues values);
inline const TrackingValues::Entry DAY{"event_day", 0}, USER_DAY{"event_user_day", 0}, ORDER{"event_order", 0};

// ---- Reports with values of their own. Milestones, levels and ranks count from 1
void TrackMissionPassMilestone(int milestone, bool isUnlockedPass);
void TrackEventFestivalMilestone(const std::string& festivalType, int milestone);  // festivalType: "laser" or "color_pop".
void TrackEventFestivalSale(const std::string& festivalType, int milestone, int numBuyIAP);
void TrackEventEndlessSale(int milestone);
void TrackEventEndless2(int milestone);
void TrackEventPurchaseBonus(int milestone);
void TrackEventQuest(int questLevel);
void TrackEventUserLeagueStart(const std::string& raceType, const std::string& currentLeague, const std::string& maxLeague);
void TrackEventUserLeagueEnd(const std::string& raceType, int score, int rank, const std::string& league,
                             const std::string& maxLeague);
void TrackEventShowdownStart();
void TrackEventShowdown(bool isWin, int numMatch, int totalWinCount);
void TrackEventSpaceQuestMilestone(bool isWin, int numMatch, int levelChallenge);
void TrackEventDailyBonusAdsPackMilestone(int milestone);
void TrackEventDailyBonusAdsPackClaim(int milestone);
void TrackEventTopRacerEnd(int numMatch, int rank, int score, int totalWinCount);
void TrackEventCollectItemsStart();
void TrackEventCollectItemsEnd(int score, int rank);
void TrackEventWeeklyContestStart();
void TrackEventWeeklyContestEnd(int score, int rank);
void TrackEventWelcomeBackStart(int offlineTimeDay);

// ---- Offers about one level. `order` says how often the offer was shown there
void TrackEventHardOffer(const std::string& location, const std::string& packageName, int order);
void TrackEventKeepItUpOffer(const std::string& location, const std::string& packageName, int order);
void TrackEventLevelClearOffer(const std::string& location, const std::string& packageName, int order);
}  // namespace EventTracking
