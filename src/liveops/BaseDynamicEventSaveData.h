// BaseDynamicEventSaveData.h: what every event saves: in which window the player is, and how the player has taken part in
// it. A window is one run of an event: see BaseDynamicEvent.h.
#pragma once
#include "liveops/calendar/DynamicEventInfo.h"

// What the numbers of an event's progress mean.
ENUM(EVENT_PROGRESSION_TYPE, None, Milestone, Leaderboard, Round, Round1VS1, Combo)
// The progress as the live-ops server gets it, in percent: "50". Events of several rounds give their number and their
// average, as "3;31". `parts` are from 0 to 1 each.
std::string PercentText(EVENT_PROGRESSION_TYPE type, const std::vector<float>& parts);

// How far the player has come in a window. The live-ops server is told when the window is over.
struct BaseDynamicEventTrackData {
  FIELDS(BaseDynamicEventTrackData)
  std::string id, progress;  // The window, and BaseDynamicEvent::GetEventProgressPercent.
  int activity = 0;          // Levels that were begun in it.
  int64_t endTime = 0;       // A date on the clock that `useTimeZone` names.
  bool useTimeZone = true;
};

struct BaseDynamicEventSaveData {
  FIELDS(BaseDynamicEventSaveData)
  std::string eventId;        // The window, as DynamicEventInfo::IdTimeMode names it.
  std::string lastEventId;    // The window before it.
  std::string segmentName;    // The group of players whose settings the player has had since the start of the window.
  bool hasJoinEvent = false;  // The event has been available to the player in this window.
  int numJoinEvent = 0;       // The number of windows that the player has joined, ever.
  int numPlayActivity = 0;    // Levels that were begun since the player has joined this window.
  int64_t startTimePlay = 0;  // By TimeOnline::Stopwatch. Games from before 31 December 2026 noted UTC for events of teams.
  int64_t endTimePlay = 0;    // A date on the clock that `useTimeZone` names.
  bool useTimeZone = true;    // True: dates are on the player's wall clock. False: on the server's clock.
  bool hasShownNotify = false;
  std::vector<BaseDynamicEventTrackData> trackList;

  // Begins a new window.
  void SetInfo(const DynamicEventInfo& eventInfo, const std::string& lastEventId, const std::string& segmentName, int numJoinEvent,
               std::vector<BaseDynamicEventTrackData> trackList);
  // Notes that the player joins the window, and reports it to the live-ops server. True the first time in a window.
  bool CheckJoinEvent(const DynamicEventInfo* eventInfo);
  // Counts a level that the player begins, if the player has joined the window.
  void CheckPlayActivity() {
    if (hasJoinEvent) numPlayActivity++;
  }

  // ---- Time by TimeOnline::Stopwatch, which everything uses that goes on during the event
  int64_t Now() const;
  int64_t EndOfWindow() const;        // The end of the window.
  int64_t PlayedTimeSeconds() const;  // Since the player's start in the window.
  int PlayedTimeDay() const;          // The number of midnights since then.

  // Notes how far the player has come in a window.
  void Track(const std::string& id, const std::string& progress);
  // Reports all windows that have ended. True if the list has become shorter, and must be saved.
  bool TrackProgressionUpdate(EVENT_PROGRESSION_TYPE progressType);
};
