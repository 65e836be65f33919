// EventTracking.h: tells analytics what happens in events and offers of the calendar; the rest stands in
// services/analytics/GameTracking.h. Calls about events that do not exist send nothing.
//
// That one has begun for the player, and that a pack of it was bought, is told by those who know it for all kinds:
// BaseDynamicEvent and GameIAP.
#pragma once
#include "config/LiveOpsEnums.h"
#include "services/analytics/TrackingValues.h"

namespace EventTracking {
void TrackEventStart(eDynamicEventType kind);
void TrackEventBuy(eDynamicEventType kind, const std::string& packageName);
// Anything else of an event: its day ("event_day"), the player's day in it ("event_user_day") and how often he has joined
// ("event_order") are filled in where these keys stand.
//   TrackEventOf(eDynamicEventType::Endless, "EVENT_OFFER_ENDLESSSALE", {{"milestone_endlesssale", 3}, DAY, USER_DAY, ORDER});
void TrackEventOf(eDynamicEventType kind, const std::string& eventName, TrackingValues values);
inline const TrackingValues::Entry DAY{"event_day", 0}, USER_DAY{"event_user_day", 0}, ORDER{"event_order", 0};

void TrackMissionPassMilestone(int milestone, bool isUnlockedPass);
void TrackEventFestivalMilestone(const std::string& festivalType, int milestone);  // "laser" or "color_pop"
void TrackEventFestivalSale(const std::string& festivalType, int milestone, int numBuyIAP);
void TrackEventEndlessSale(int milestone);
void TrackEventEndless2(int milestone);
void TrackEventPurchaseBonus(int milestone);
void TrackEventQuest(int questLevel);  // from 1
void TrackEventUserLeagueStart(const std::string& raceType, const std::string& currentLeague, const std::string& maxLeague);
void TrackEventUserLeagueEnd(const std::string& raceType, int score, int rank, const std::string& league,
                             const std::string& maxLeague);
void TrackEventShowdownStart();
void TrackEventShowdown(bool isWin, int numMatch, int totalWinCount);
void TrackEventSpaceQuestMilestone(bool isWin, int numMatch, int levelChallenge);
void TrackEventDailyBonusAdsPackMilestone(int milestone);
void TrackEventDailyBonusAdsPackClaim(int milestone);
void TrackEventTopRacerEnd(int numMatch, int rank, int score, int totalWinCount);  // from 1
void TrackEventCollectItemsStart();
void TrackEventCollectItemsEnd(int score, int rank);
void TrackEventWeeklyContestStart();
void TrackEventWeeklyContestEnd(int score, int rank);
void TrackEventWelcomeBackStart(int offlineTimeDay);

// Offers about one level. `order`: how often it was shown there.
void TrackEventHardOffer(const std::string& location, const std::string& packageName, int order);
void TrackEventKeepItUpOffer(const std::string& location, const std::string& packageName, int order);
void TrackEventLevelClearOffer(const std::string& location, const std::string& packageName, int order);
}  // namespace EventTracking
