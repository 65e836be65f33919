// DynamicEventInfo.cpp: works out when a line of the calendar runs, and which settings it has for this player.
#include "liveops/calendar/DynamicEventInfo.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/LiveOpsAPIsImpl.h"
#include "services/server/TimeOnline.h"

// Turns the raw dates, repeats, segments and tags of one line into answers for this player. Stored
// dates lack the line's UTC offset, which is added before they are compared with Now(). For a
// repeating line, SetTimeModeInfo notes the current window, while IsApplyDate and
// SecondsToNextStart work the windows out afresh. SetCurrentInfo puts the settings that hold for
// the player into CurInfo.
FIELDS_OF(DynamicEventKeyValue, key, val)
FIELDS_OF(DynamicEventKeys, keys)
FIELDS_OF(DynamicSegmentInfo, name, info)
FIELDS_OF(DynamicSystemInfo, utcOffset, timeOpt)
FIELDS_OF(DynamicEventTagInfo, id, type, status, info)
FIELDS_OF(DynamicEventTimeInfo, startTime, interval, waitNext)
FIELDS_OF(DynamicEventInfo, id, applyVerFrom, applyVerTo, lastupdate, fromDate, toDate, status, type, ver, info, eventMode,
          segments, systemInfo, tags, timeMode, timeInfo)

static constexpr int64_t SOON = 36 * 3600, LATER = 7 * DateTime::SECONDS_PER_DAY;  // Seconds. See eTablesDue.
static constexpr const char* DEFAULT_SEGMENT = "Default";
// Parts a line's id from its window. IdTimeModeToNormalId cuts at the first mark, so the id of a
// repeating line must not contain it.
static constexpr const char* WINDOW_MARK = "___";

// A missing key and an empty value give the same result. If a key occurs twice, the first one
// counts.
std::string DynamicEventKeys::GetValue(std::string_view key) const {
  for (const DynamicEventKeyValue& pair : keys)
    if (pair.key == key) return pair.val;
  return {};
}

bool DynamicSegmentInfo::IsDefaultSegment() const { return Text::Same(name, DEFAULT_SEGMENT); }

bool DynamicEventTagInfo::IsStatusActive() const { return Text::Same(status, "active"); }
bool DynamicEventTagInfo::IsTagABTest() const { return Text::Same(type, "abtest"); }
bool DynamicEventTagInfo::IsTagBetaTest() const { return Text::Same(type, "betatest"); }

eDynamicEventType DynamicEventInfo::GetEventType() const {
  // A type that can't be parsed becomes None instead of an error.
  return Parse<eDynamicEventType>(type, true).value_or(eDynamicEventType::None);
}
bool DynamicEventInfo::IsStatusActive() const { return Text::Same(status, "active"); }

// Without a status the line isn't active, so CanPreDownload answers No. IsApplyDate looks only at
// the dates and doesn't notice.
void DynamicEventInfo::TakeOff() {
  status.clear();
  lastupdate = TimeOnline::Now();
}

// ---- Time

int64_t DynamicEventInfo::Now() const { return UseTimeZone() ? TimeOnline::WallClock() : TimeOnline::Now(); }
int64_t DynamicEventInfo::SecondsUntil(int64_t date) const {
  // With a time zone, `date` is a reading of the wall clock and must become UTC before the real
  // time is subtracted. The result is negative for a past date.
  return (UseTimeZone() ? TimeOnline::UtcAt(date) : date) - TimeOnline::Now();
}

bool DynamicEventInfo::IsApplyDate() const {
  if (IsLoop()) return Windows().At(Now()).has_value();
  const bool isKnownMode = timeMode == 0;
  if (!isKnownMode) return false;
  const int64_t now = Now(), offset = GetUtcOffsetSecond();
  // A date below 1 leaves that side open. Both ends belong to the line: with an offset of 0 and a
  // toDate of 1000, it still runs at 1000 but not at 1001.
  const bool hasBegun = fromDate < 1 || fromDate + offset <= now;
  const int64_t end = toDate < 1 ? NO_END : toDate + offset;
  return hasBegun && now <= end;
}

RecurringWindows DynamicEventInfo::Windows() const {
  const DynamicEventTimeInfo plan = timeInfo.value_or(DynamicEventTimeInfo());
  const int64_t offset = GetUtcOffsetSecond();
  // Start, line start and line end are shifted alike, so the windows can be compared with Now().
  // Length and pause are durations and need no shift.
  return RecurringWindows({.start = plan.startTime + offset,
                           .length = plan.interval,
                           .pause = plan.waitNext,
                           .lineStart = fromDate + offset,
                           .lineEnd = toDate + offset});
}

void DynamicEventInfo::SetTimeModeInfo() {
  if (!IsLoop()) return;
  const std::optional<RecurringWindows::Window> window = Windows().At(Now());
  // Between two windows nothing is written, so the dates noted before stay.
  if (!window) return;
  // The offset is taken off again because FromDate and ToDate add it to the loop dates. With an
  // offset of 3600, a window from 10000 is noted as 6400.
  const int64_t from = window->from - GetUtcOffsetSecond();
  const int64_t to = window->to - GetUtcOffsetSecond();
  if (IsDaily()) {
    fromDailyLoopDate = from;
    toDailyLoopDate = to;
  } else {
    fromWeeklyLoopDate = from;
    toWeeklyLoopDate = to;
  }
}

int64_t DynamicEventInfo::FromDate() const {
  if (IsLoop()) return LoopFrom() + GetUtcOffsetSecond();
  return timeMode == 0 ? fromDate + GetUtcOffsetSecond() : fromDate;
}

int64_t DynamicEventInfo::ToDate() const {
  if (IsLoop()) return LoopTo() + GetUtcOffsetSecond();
  if (timeMode != 0) return toDate;
  // An open end gets no offset, as in IsApplyDate.
  return toDate < 1 ? NO_END : toDate + GetUtcOffsetSecond();
}

// After the last window, this is the start of the current one.
int64_t DynamicEventInfo::NextLoopFromDate() const {
  if (!IsLoop() || !timeInfo) return FromDate();
  // Neither side of the comparison has the offset yet. A window from 1000 with an interval of 600
  // and a wait of 400 is followed by one at 2000. That one counts if toDate is 2001, but not if it
  // is 2000.
  const int64_t next = LoopFrom() + timeInfo->interval + timeInfo->waitNext;
  const bool isInLine = next < toDate;
  return (isInLine ? next : LoopFrom()) + GetUtcOffsetSecond();
}

std::optional<int64_t> DynamicEventInfo::SecondsToNextStart() const {
  const std::optional<int64_t> start = IsLoop() ? Windows().NextStart(Now()) : FromDate();
  // A start in this very second has already happened, so there is nothing left to wait for.
  if (!start || *start <= Now()) return {};
  return SecondsUntil(*start);
}

eTablesDue DynamicEventInfo::CanPreDownload() const {
  if (!IsStatusActive()) return eTablesDue::No;
  if (IsApplyDate()) return eTablesDue::Soon;
  const int64_t now = Now();
  const bool isWindowOver = ToDate() < now;
  if (isWindowOver && timeMode == 0) return eTablesDue::No;
  // The noted window may be over while the line still repeats, so the next window decides then.
  const int64_t start = isWindowOver ? NextLoopFromDate() : FromDate();
  // A start 36 hours ahead is still Soon, one in 5 days is Later, and one in 8 days is No.
  if (start <= now + SOON) return eTablesDue::Soon;
  return start <= now + LATER ? eTablesDue::Later : eTablesDue::No;
}

// ---- Settings and tables

const DynamicSegmentInfo* DynamicEventInfo::FindSegment(const std::string& name) const {
  for (const DynamicSegmentInfo& segment : segments)
    if (segment.name == name) return &segment;
  return nullptr;
}

// The name of the first group that the player belongs to. "Default" comes last, wherever it stands.
std::string DynamicEventInfo::FindSegmentOfPlayer() const {
  for (const DynamicSegmentInfo& segment : segments)
    if (segment.name != DEFAULT_SEGMENT && LiveOpsAPIsImpl::I->IsSegmentMatching(segment.name)) return segment.name;
  return DEFAULT_SEGMENT;
}

// Returns the name of the segment used, or an empty text if none was. A given name skips the test
// of which group the player belongs to. If no segment has that name, the default one steps in.
std::string DynamicEventInfo::SetCurrentInfo(const std::string& curSegmentName) {
  // Clearing first keeps settings of an earlier choice from staying when nothing fits now.
  CurInfo.reset();
  if (IsNormalMode()) CurInfo = info;
  if (!IsSegmentMode()) return {};
  const DynamicSegmentInfo* segment = FindSegment(curSegmentName.empty() ? FindSegmentOfPlayer() : curSegmentName);
  if (!segment) segment = FindSegment(DEFAULT_SEGMENT);
  if (!segment) return {};
  CurInfo = segment->info;
  return segment->name;
}

// FIELDS_OF lists exactly what the server sends.
bool DynamicEventInfo::Equals(const DynamicEventInfo& other) const { return Json::Write(*this) == Json::Write(other); }

// Dates, status and tags stay as they are. CurInfo also keeps its old choice until SetCurrentInfo
// runs again.
void DynamicEventInfo::TakeTablesOf(const DynamicEventInfo& other) {
  ver = other.ver;
  info = other.info;
  eventMode = other.eventMode;
  segments = other.segments;
}

static eEventTagType KindOfTrial(const DynamicEventTagInfo& tag) {
  if (tag.IsTagABTest()) return eEventTagType::ABTest;
  return tag.IsTagBetaTest() ? eEventTagType::Beta : eEventTagType::None;
}

// Fills tagResult with the running trials and returns their kinds joined as bits. Two A/B trials
// and one beta trial give three entries and both bits. A line whose trials are all unknown or
// stopped gets 0, so CalendarChoice treats it as a line for all players.
int DynamicEventInfo::GetTagType(const std::vector<DynamicEventTagInfo>& tagList,
                                 std::vector<DynamicEventTagInfo>& tagResult) const {
  tagResult.clear();
  int kinds = 0;
  for (const std::string& id : tags) {
    auto tag = std::ranges::find(tagList, id, &DynamicEventTagInfo::id);
    const bool isRunning = tag != tagList.end() && tag->IsStatusActive();
    if (!isRunning || KindOfTrial(*tag) == eEventTagType::None) continue;
    tagResult.push_back(*tag);
    kinds |= int(KindOfTrial(*tag));
  }
  return kinds;
}

// ---- Ids

std::string DynamicEventInfo::IdTimeMode() const {
  // A forced id goes before everything else, even for a line that doesn't repeat.
  if (!ForceIdTimeMode.empty()) return ForceIdTimeMode;
  const bool hasWindows = IsLoop() && LoopFrom() >= 0 && LoopTo() >= 0;
  if (!hasWindows) return id;
  auto day = [](int64_t time) { return DateTime(time * DateTime::SECOND).Format("yyyyMMdd"); };
  // Each day's window gets an id of its own: "duck" becomes "duck___DAILY_" and the start day in
  // eight digits. FromDate includes the offset, so the day is that of the line's own zone.
  if (IsDaily()) return id + WINDOW_MARK + "DAILY_" + day(FromDate());
  return id + WINDOW_MARK + "WEEKLY_" + day(FromDate()) + "_" + day(ToDate());
}

// Without a mark, find gives npos and substr returns the whole text, so a plain id passes
// unchanged.
std::string DynamicEventInfo::IdTimeModeToNormalId(const std::string& input) { return input.substr(0, input.find(WINDOW_MARK)); }

// The id of a line that doesn't repeat stays whole, even if it contains the mark.
std::string DynamicEventInfo::GetOriginId() const { return IsLoop() ? IdTimeModeToNormalId(id) : id; }
