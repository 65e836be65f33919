// BaseDynamicEventSaveData.cpp: a player's part in an event, and the reports of it.
#include "liveops/BaseDynamicEventSaveData.h"

#include <numeric>

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "services/server/TimeOnline.h"

// Keeps the record of one window of an event and turns it into reports. SetInfo starts the record
// afresh, and CheckJoinEvent then opens it for counting levels. Track copies the current counts
// and end date into trackList, whose entries outlive the window until TrackProgressionUpdate
// reports or drops them. Dates are stored as UTC or wall clock depending on useTimeZone, while
// running time is measured by the stopwatch.
ENUM_NAMES(EVENT_PROGRESSION_TYPE)
FIELDS_OF(BaseDynamicEventTrackData, id, progress, activity, endTime, useTimeZone)
FIELDS_OF(BaseDynamicEventSaveData, eventId, lastEventId, segmentName, hasJoinEvent, numJoinEvent, numPlayActivity, startTimePlay,
          endTimePlay, useTimeZone, hasShownNotify, trackList)

static constexpr int64_t REPORT_IS_WANTED_FOR = 2 * DateTime::SECONDS_PER_DAY;  // Seconds after the end of a window.

void BaseDynamicEventSaveData::SetInfo(const DynamicEventInfo& eventInfo, const std::string& lastId, const std::string& segment,
                                       int joined, std::vector<BaseDynamicEventTrackData> tracks) {
  // This overwrites eventId before lastId is read, so lastId must not be a reference to this
  // record's own eventId.
  eventId = eventInfo.IdTimeMode();
  lastEventId = lastId;
  segmentName = segment;
  hasJoinEvent = false;
  numJoinEvent = joined;
  numPlayActivity = 0;
  hasShownNotify = false;
  useTimeZone = eventInfo.UseTimeZone();
  startTimePlay = Now();
  endTimePlay = eventInfo.ToDate();
  trackList = std::move(tracks);
}

bool BaseDynamicEventSaveData::CheckJoinEvent(const DynamicEventInfo* eventInfo) {
  if (hasJoinEvent) return false;
  // Set before the report goes out, so a second call in the same window neither counts nor reports
  // again.
  hasJoinEvent = true;
  numJoinEvent++;
  LiveOpsTrackingManager::I->PostLog_EventUser(eventId, segmentName, eventInfo ? eventInfo->tags : std::vector<std::string>(),
                                               lastEventId);
  return true;
}

// ---- Time

int64_t BaseDynamicEventSaveData::Now() const { return TimeOnline::Stopwatch(); }
int64_t BaseDynamicEventSaveData::EndOfWindow() const {
  // A wall-clock end is turned into UTC first, so that the result can be compared with Now().
  return TimeOnline::Stopwatch(useTimeZone ? TimeOnline::UtcAt(endTimePlay) : endTimePlay);
}

// A start that lies ahead of the stopwatch counts as no time played.
int64_t BaseDynamicEventSaveData::PlayedTimeSeconds() const { return std::max<int64_t>(0, Now() - startTimePlay); }

int BaseDynamicEventSaveData::PlayedTimeDay() const {
  auto dayNumber = [this](int64_t utc) {
    return TimeOnline::FromTimeStamp(useTimeZone ? TimeOnline::WallClock(utc) : utc).DayNumber();
  };
  const int64_t now = TimeOnline::Now();
  // The start is a stopwatch reading, not a date, so it is found by going back from the present.
  // Begun at 23:00 and seen at 01:00, two hours give 1 day.
  return int(dayNumber(now) - dayNumber(now - PlayedTimeSeconds()));
}

// ---- Reports

std::string PercentText(EVENT_PROGRESSION_TYPE type, const std::vector<float>& parts) {
  std::vector<int> percents;
  for (float part : parts) percents.push_back(int(part * 100));
  // Must come before the reads of percents[0] and the division by count.
  if (percents.empty()) return {};
  const int count = int(percents.size());
  switch (type) {
    case EVENT_PROGRESSION_TYPE::None: return {};
    case EVENT_PROGRESSION_TYPE::Milestone:
    case EVENT_PROGRESSION_TYPE::Leaderboard: return std::to_string(percents[0]);
    case EVENT_PROGRESSION_TYPE::Combo: return count < 2 ? "" : Text::Format("{0};{1}", percents[0], percents[1]);
    case EVENT_PROGRESSION_TYPE::Round:
    case EVENT_PROGRESSION_TYPE::Round1VS1: break;
  }
  // Fractions are cut off twice: 0.5, 0.25 and 0.1875 become 50, 25 and 18, and 93 / 3 gives
  // "3;31".
  const int average = std::accumulate(percents.begin(), percents.end(), 0) / count;
  return Text::Format("{0};{1}", count, average);
}

// Whatever the id, the entry gets the activity and end of the present window, so call this before
// SetInfo replaces them.
void BaseDynamicEventSaveData::Track(const std::string& id, const std::string& progress) {
  auto found = std::ranges::find(trackList, id, &BaseDynamicEventTrackData::id);
  if (found == trackList.end()) {
    trackList.push_back({id, progress, numPlayActivity, endTimePlay, useTimeZone});
    return;
  }
  found->progress = progress;
  found->activity = numPlayActivity;
  found->endTime = endTimePlay;
}

bool BaseDynamicEventSaveData::TrackProgressionUpdate(EVENT_PROGRESSION_TYPE progressType) {
  const size_t removed = std::erase_if(trackList, [&](const BaseDynamicEventTrackData& track) {
    const int64_t now = track.useTimeZone ? TimeOnline::WallClock() : TimeOnline::Now();
    // Entries without an end, or more than two days past it, are dropped unreported.
    const bool isUnwanted = track.endTime >= DynamicEventInfo::NO_END || track.endTime + REPORT_IS_WANTED_FOR < now;
    if (isUnwanted) return true;
    const bool isRunning = now < track.endTime;
    if (isRunning) return false;
    // False keeps the entry, so the next call tries again.
    return LiveOpsTrackingManager::I->PostLog_EventUser_ProgressionUpdate(track.id, progressType, track.progress, track.activity);
  });
  return removed > 0;
}
