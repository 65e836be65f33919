// BaseDynamicEventSaveData.h: what every event keeps: the window that the player is in, and his part in it.
#pragma once
#include "liveops/DynamicEventInfo.h"

// What the numbers of an event's progress mean.
ENUM(EVENT_PROGRESSION_TYPE, None, Milestone, Leaderboard, Round, Round1VS1, Combo)

// A window that is over, or will be, and whose progress the live-ops server still has to hear of.
struct BaseDynamicEventTrackData {
  FIELDS(BaseDynamicEventTrackData)
  std::string id, progress;
  int activity = 0;
  int64_t endTime = 0;
  bool useTimeZone = true;
};

struct BaseDynamicEventSaveData {
  FIELDS(BaseDynamicEventSaveData)
  std::string eventId;       // the window, as DynamicEventInfo::IdTimeMode names it
  std::string lastEventId;   // the one before
  std::string segmentName;   // of the settings that the event was begun with
  bool hasJoinEvent = false;
  int numJoinEvent = 0;      // windows that the player has taken part in, ever
  int numPlayActivity = 0;   // levels begun since he joined
  int64_t startTimePlay = 0;  // on the stopwatch; older games noted that of team events in UTC
  int64_t endTimePlay = 0;    // a date
  bool useTimeZone = true;    // whose dates those are: the player's or the server's
  bool hasShownNotify = false;
  std::vector<BaseDynamicEventTrackData> trackList;

  // A new window begins.
  void SetInfo(const DynamicEventInfo& eventInfo, const std::string& lastEventId, const std::string& segmentName, int numJoinEvent,
               std::vector<BaseDynamicEventTrackData> trackList);
  // True the first time in a window.
  bool CheckJoinEvent(const DynamicEventInfo* eventInfo);
  void CheckPlayActivity() { numPlayActivity += hasJoinEvent; }

  // The clock of all that goes on in it, whatever its days end by: the player's stopwatch.
  int64_t Now() const;
  int64_t EndTime() const;            // of the window
  int64_t PlayedTimeSeconds() const;  // since the window was begun
  int PlayedTimeDay() const;          // midnights since then

  // Notes how far the player has come in a window.
  void Track(const std::string& id, const std::string& progress);
  // Reports windows that have ended. True when the list has become shorter.
  bool TrackProgressionUpdate(EVENT_PROGRESSION_TYPE progressType);
};
