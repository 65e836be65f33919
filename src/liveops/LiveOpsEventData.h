// LiveOpsEventData.h: a rule of the live-ops server: for whom, when and under which conditions an offer is on.
//
// Several offers may follow one another (`previousEvent`, `nextEvent`), and an offer may show the content of another one
// that is drawn by chance (`isLinkEvent`).
#pragma once
#include "config/LiveOpsEnums.h"
#include "liveops/GOfferSettings.h"
#include "liveops/UserSegment.h"

struct LiveOpsEventData {
  enum class eTimeMode : int { None, Daily, Weekend };

  int eventId = 0;
  std::string eventName;               // also the id of the server's event that holds its tables
  eDynamicEventType eventType{};
  bool isLinkEvent = false;
  int64_t startDate = 0, endDate = 0;  // of the rule, on the player's clock; the earliest rules of a kind hold
  eTimeMode timeMode = eTimeMode::None;
  int timeValue = 1;                   // days of a daily one
  int duration = 0;                    // seconds from its trigger; 0: to the end of its time
  bool reqNewDay = false, reqNewLevel = false;  // before it comes again
  bool iapEnd = false;                 // over once it is bought
  int displayOrder = 0;
  bool persistent = false;             // shown more than once a day
  std::string onetimeId;               // never again after its purchase
  int previousEvent = 0, nextEvent = 0;
  std::vector<int> randomRates, randomEvents;

  // ---- Conditions, such as ">=20" (see Meets)
  bool teamCheck = false;
  std::string levelProgression, levelLoop, loginCheck;  // by level reached, level begun, days played
  int coinCheck = 0;
  std::vector<int> paySegPercent, activitySegPercent;   // chances of 10,000 by segment; empty: for all

  // None for a kind that the game does not know. Throws when dates or numbers can't be read.
  static std::optional<LiveOpsEventData> FromSettings(const GOfferSettings& setting);
  // ">=20" or "20,>=" or ">=,20"; "3n" and "/3" are met by multiples.
  static bool CheckNumberCompareCondition(const std::string& condition, int number);

  // Is it meant for this player at all?
  bool CanValidateSegment(eUserPaySegment paySegment, eUserActivitySegment activitySegment) const;
  bool CanStartByCondition(int loginDay) const { return Meets(loginCheck, loginDay); }
  bool CanTriggerByCondition(int levelIndex, int maxProgress, bool inTeam, int currentCoin, int loginDay) const;
  bool TryActiveBySegment(eUserPaySegment paySegment, eUserActivitySegment activitySegment) const;
  // The offer whose content is shown; 0 when there is none.
  int GetLinkEvent() const;

 private:
  // A condition of less than two characters is none.
  static bool Meets(const std::string& condition, int number) {
    return condition.size() < 2 || CheckNumberCompareCondition(condition, number);
  }
};

// Rules of one kind that hold together: those that open first.
class RulesInPlay {
 public:
  // One without content of its own needs another before it that opens with it.
  void Add(const LiveOpsEventData& rule, bool hasContent);
  bool IsEmpty() const { return rules.empty(); }
  const LiveOpsEventData* Find(int eventId) const;
  // What comes after this one: the next of its chain, or without a chain itself. After none, the first of one.
  const LiveOpsEventData* After(int eventId) const;

 private:
  std::vector<const LiveOpsEventData*> rules;
};
