// LiveOpsEventData.h: a rule for an offer: for which players, when, and under which conditions it is on.
// DynamicLiveOpsManager applies the rules. The live-ops server sends them as a table (GOfferSettings).
//
// Several offers may follow one another (`previousEvent`, `nextEvent`). An offer may also show the content of another one
// that is drawn by chance (`isLinkEvent`).
#pragma once
#include "config/LiveOpsEnums.h"
#include "liveops/rules/GOfferSettings.h"
#include "liveops/rules/UserSegment.h"

struct LiveOpsEventData {
  enum class eTimeMode : int { None, Daily, Weekend };

  int eventId = 0;
  std::string eventName;  // Also the id of the line in the server's calendar that holds the tables.
  eDynamicEventType eventType{};
  bool isLinkEvent = false;  // The offer has no content of its own: see randomEvents.
  int64_t startDate = 0;     // On the player's wall clock. Of each kind, only the rules with the earliest start hold.
  int64_t endDate = 0;
  eTimeMode timeMode = eTimeMode::None;
  int timeValue = 1;         // Days that a daily offer lasts.
  int duration = 0;          // Seconds from its trigger on. 0: the `Duration` of the offer's own line holds, if it has one.
  bool reqNewDay = false;    // It comes again only on another day.
  bool reqNewLevel = false;  // It comes again only after the player has won another level.
  bool iapEnd = false;       // It ends when it is bought.
  int displayOrder = 0;      // The lowest is shown first.
  bool persistent = false;   // It may be triggered again on the same day, but OfferTurn.h lets no second popup open.
  std::string onetimeId;     // If set, no offer with this id comes again after the purchase.
  int previousEvent = 0, nextEvent = 0;
  std::vector<int> randomRates;   // How often each of `randomEvents` is drawn, compared with the others.
  std::vector<int> randomEvents;  // The ids of offers whose content this one may show.

  // ---- Conditions, such as ">=20". See NumberCondition.h. One of less than two characters counts as none
  bool teamCheck = false;                              // The player must be in a team.
  std::string levelProgression;                        // For the number of levels that the player has reached.
  std::string levelLoop;                               // For the level that the player begins.
  std::string loginCheck;                              // For the number of days that the player has played.
  int coinCheck = 0;                                   // The player must have so many coins.
  std::vector<int> paySegPercent, activitySegPercent;  // Chances out of 10,000, by segment. Empty: for all players.

  // None if the game doesn't know this kind of offer. Throws if a date or number can't be read.
  static std::optional<LiveOpsEventData> FromSettings(const GOfferSettings& setting);
  static bool CheckNumberCompareCondition(const std::string& condition, int number);

  // Can the offer ever come to a player of these segments, who has reached the present level?
  bool CanValidateSegment(eUserPaySegment paySegment, eUserActivitySegment activitySegment) const;
  bool CanStartByCondition(int loginDay) const { return Meets(loginCheck, loginDay); }
  bool CanTriggerByCondition(int levelIndex, int maxProgress, bool inTeam, int currentCoin, int loginDay) const;
  // Draws whether the offer comes now, by the chances of these segments.
  bool TryActiveBySegment(eUserPaySegment paySegment, eUserActivitySegment activitySegment) const;
  // Draws the offer whose content is shown. 0 if there is none.
  int DrawLinkEvent() const;

 private:
  static bool Meets(const std::string& condition, int number) {
    return condition.size() < 2 || CheckNumberCompareCondition(condition, number);
  }
};

// The rules of one kind that hold now. These are the ones that begin first, and all of them begin at the same time. The
// rules themselves must stay where they are as long as this object exists.
class RulesInPlay {
 public:
  // Rules must be added in the order of their table. A rule without content of its own counts only behind another one.
  void Add(const LiveOpsEventData& rule, bool hasContent);
  bool IsEmpty() const { return rules.empty(); }
  const LiveOpsEventData* Find(int eventId) const;
  // The rule that follows this one: the next of its chain, or the same again if it belongs to no chain. If `eventId` is
  // unknown, the first rule of a chain. None if nothing follows.
  const LiveOpsEventData* After(int eventId) const;

 private:
  std::vector<const LiveOpsEventData*> rules;
};
