/*
 * Works out when an event runs, which settings apply to it and under which id it goes. An event
 * has either one span of dates or, as a loop, windows that repeat after a pause. CurrentLoop finds
 * the window of the moment from FirstLoopStart, and SetTimeModeInfo stores it. The methods for
 * dates and ids build on the loop's dates, so SetTimeModeInfo has to run before them to bring
 * these up to date. Dates are stored without the UTC offset, which is added when they are compared
 * or returned.
 */
#include "liveops/DynamicEventInfo.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "liveops/LiveOpsAPIsImpl.h"
#include "liveops/eDynamicEventType.h"
#include "online/transport/TimeOnline.h"

FIELDS_OF(DynamicEventKeyValue, key, val)
FIELDS_OF(DynamicEventKeys, keys)
FIELDS_OF(DynamicSegmentInfo, name, info)
FIELDS_OF(DynamicSystemInfo, utcOffset, timeOpt)
FIELDS_OF(DynamicEventTagInfo, id, type, status, info)
FIELDS_OF(DynamicEventTimeInfo, startTime, interval, waitNext)
FIELDS_OF(DynamicEventInfo, id, applyVerFrom, applyVerTo, lastupdate, fromDate, toDate, status, type, ver, info, eventMode,
          segments, systemInfo, tags, timeMode, timeInfo)

static constexpr int64_t NO_END = 2147483647;
// In seconds: 36 hours and 7 days. CanPreDownload compares starts with them.
static constexpr int64_t SOON = 36 * 3600, LATER = 7 * 86400;
static constexpr const char* DEFAULT_SEGMENT = "Default";
// Parts the id of a line from the dates of its window. IdTimeModeToNormalId cuts at the first one,
// so the id of a looping event must not contain it.
static constexpr const char* WINDOW_MARK = "___";

// The first pair wins if a key occurs twice. A missing key and an empty value look the same to the
// caller.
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
  // A type that this game doesn't know gives None instead of an error.
  return Parse<eDynamicEventType>(type, true).value_or(eDynamicEventType::None);
}
bool DynamicEventInfo::IsStatusActive() const { return Text::Same(status, "active"); }

// ---- Time

int64_t DynamicEventInfo::Now() const { return UseTimeZone() ? TimeOnline::WallClock() : TimeOnline::Now(); }
int64_t DynamicEventInfo::SecondsUntil(int64_t date) const {
  // With a time zone, `date` is wall-clock time and must become UTC before the subtraction. It has
  // to be on the same clock as Now().
  return (UseTimeZone() ? TimeOnline::UtcAt(date) : date) - TimeOnline::Now();
}

bool DynamicEventInfo::IsApplyDate() const {
  if (IsLoop()) return CurrentLoop().has_value();
  int64_t now = Now(), offset = GetUtcOffsetSecond();
  // Both ends belong to the event. A fromDate below 1 means no start, and a toDate below 1 no end.
  // Modes other than 0 that don't loop never apply here.
  return timeMode == 0 && (fromDate < 1 || fromDate + offset <= now) && now <= (toDate < 1 ? NO_END : toDate + offset);
}

// A start that lies before the event's own is moved behind it by whole rounds.
int64_t DynamicEventInfo::FirstLoopStart() const {
  // 0 stands for a loop that can't be used. The check also keeps `round` above 0 for the divisions
  // here and in the callers.
  if (!timeInfo || timeInfo->interval < 1 || timeInfo->waitNext < 0) return 0;
  int64_t offset = GetUtcOffsetSecond();
  int64_t start = timeInfo->startTime + offset, from = fromDate + offset;
  if (start < 1) return 0;
  int64_t round = timeInfo->interval + timeInfo->waitNext;
  // With a start of 100, a round of 100 and a `from` of 250, 150 / 100 + 1 is 2 rounds, which
  // gives 300.
  return start < from ? start + round * ((from - start) / round + 1) : start;
}

std::optional<DynamicEventInfo::Window> DynamicEventInfo::CurrentLoop() const {
  int64_t first = FirstLoopStart(), now = Now();
  if (first == 0 || now < first) return {};
  int64_t round = timeInfo->interval + timeInfo->waitNext;
  // With first 1000, interval 60 and waitNext 40, a time of 1130 gives count 1 and the window 1100
  // to 1160. At 1170 the count is the same, but the window is over, so there is none.
  int64_t count = (now - first) / round;
  // The second that two windows share belongs to the earlier one.
  if (count > 0 && timeInfo->waitNext == 0 && (now - first) % round == 0) count--;
  Window window{first + count * round, first + count * round + timeInfo->interval};
  // A window that would end after the event's own end isn't opened at all.
  if (now > window.to || window.to > toDate + GetUtcOffsetSecond()) return {};
  return window;
}

void DynamicEventInfo::SetTimeModeInfo() {
  if (!IsLoop()) return;
  std::optional<Window> window = CurrentLoop();
  // Between windows the dates of the last one stay.
  if (!window) return;
  (timeMode == 2 ? fromDailyLoopDate : fromWeeklyLoopDate) = window->from - GetUtcOffsetSecond();
  (timeMode == 2 ? toDailyLoopDate : toWeeklyLoopDate) = window->to - GetUtcOffsetSecond();
}

int64_t DynamicEventInfo::FromDate() const {
  // The loop's dates are stored without the offset, so it is added here once.
  if (IsLoop()) return LoopFrom() + GetUtcOffsetSecond();
  return timeMode == 0 ? fromDate + GetUtcOffsetSecond() : fromDate;
}

int64_t DynamicEventInfo::ToDate() const {
  if (IsLoop()) return LoopTo() + GetUtcOffsetSecond();
  if (timeMode != 0) return toDate;
  return toDate < 1 ? NO_END : toDate + GetUtcOffsetSecond();
}

int64_t DynamicEventInfo::NextLoopFromDate() const {
  if (!IsLoop() || !timeInfo) return FromDate();
  int64_t next = LoopFrom() + timeInfo->interval + timeInfo->waitNext;
  // If the next window would start at toDate or later, the current start is returned again. With a
  // start of 1000 and a round of 100, a toDate of 1100 gives 1000.
  return (next < toDate ? next : LoopFrom()) + GetUtcOffsetSecond();
}

int64_t DynamicEventInfo::NextLoopToDate() const {
  return IsLoop() && timeInfo ? NextLoopFromDate() + timeInfo->interval : ToDate();
}

std::optional<int64_t> DynamicEventInfo::SecondsToNextStart() const {
  int64_t now = Now(), next = FromDate();
  if (IsLoop()) {
    int64_t first = next = FirstLoopStart();
    if (first == 0) return {};
    int64_t round = timeInfo->interval + timeInfo->waitNext;
    int64_t shared = timeInfo->waitNext == 0;  // the second that still belongs to the window before
    // With first 1000, a round of 100 and no pause, a time of 1200 gives 1000 + 100 * (199 / 100 +
    // 1) = 1200. The line for `shared` below makes that 1201, as CurrentLoop gives second 1200 to
    // the earlier window.
    if (first <= now) next += round * ((now - shared - first) / round + 1);
    if (next + timeInfo->interval > toDate + GetUtcOffsetSecond()) return {};
    if (next > first) next += shared;
  }
  // None if the start has passed, which happens to events that don't loop.
  return next > now ? std::optional(SecondsUntil(next)) : std::nullopt;
}

int DynamicEventInfo::CanPreDownload() const {
  if (!IsStatusActive()) return 0;
  // 1 means running or starting within SOON, 2 starting within LATER, and 0 neither. A start in 48
  // hours gives 2.
  if (IsApplyDate()) return 1;
  int64_t now = Now(), start = FromDate();
  if (ToDate() < now) {
    if (timeMode == 0) return 0;
    // The window is over, so what counts for a loop is the start of the next one.
    start = NextLoopFromDate();
  }
  return start <= now + SOON ? 1 : start <= now + LATER ? 2 : 0;
}

// ---- Settings

std::string DynamicEventInfo::SetCurrentInfo(const std::string& curSegmentName) {
  // Settings of an earlier call must not survive if nothing matches below.
  CurInfo.reset();
  if (IsNormalMode()) CurInfo = info;
  if (!IsSegmentMode()) return {};

  std::string wanted = curSegmentName.empty() ? DEFAULT_SEGMENT : curSegmentName;
  if (curSegmentName.empty())
    for (const DynamicSegmentInfo& segment : segments) {
      // The default segment is passed over here, or it could win over a matching one that stands
      // later in the list. Among matching segments the first wins.
      if (segment.name == DEFAULT_SEGMENT || !LiveOpsAPIsImpl::I->IsSegmentMatching(segment.name)) continue;
      wanted = segment.name;
      break;
    }
  // The second round is the fallback: if `wanted` isn't among the segments, the default's settings
  // are taken and its name returned.
  for (const std::string& name : {wanted, std::string(DEFAULT_SEGMENT)})
    for (const DynamicSegmentInfo& segment : segments)
      if (segment.name == name) {
        CurInfo = segment.info;
        return name;
      }
  return {};
}

int DynamicEventInfo::GetTagType(const std::vector<DynamicEventTagInfo>& tagList,
                                 std::vector<DynamicEventTagInfo>& tagResult) const {
  tagResult.clear();
  int kinds = 0;
  for (const std::string& tag : tags) {
    auto found = std::find_if(tagList.begin(), tagList.end(), [&](const DynamicEventTagInfo& info) { return info.id == tag; });
    // Tags that the list doesn't know, or that aren't active, are left out.
    if (found == tagList.end() || !found->IsStatusActive()) continue;
    eEventTagType kind = found->IsTagABTest()     ? eEventTagType::ABTest
                         : found->IsTagBetaTest() ? eEventTagType::Beta
                                                  : eEventTagType::None;
    if (kind == eEventTagType::None) continue;
    tagResult.push_back(*found);
    // The kinds are joined as bits, so one number can tell of both an A/B test and a beta test.
    kinds |= int(kind);
  }
  return kinds;
}

// ---- Ids

std::string DynamicEventInfo::IdTimeMode() const {
  if (!ForceIdTimeMode.empty()) return ForceIdTimeMode;
  // A loop whose dates are below 0 has no window to name, so it keeps its plain id.
  if (!IsLoop() || LoopFrom() < 0 || LoopTo() < 0) return id;
  auto day = [](int64_t time) { return DateTime(time * DateTime::SECOND).Format("yyyyMMdd"); };
  // A daily window of the event "7" gets "7___DAILY_" and the day of its start. Each window thus
  // has an id of its own.
  if (timeMode == 2) return id + WINDOW_MARK + "DAILY_" + day(FromDate());
  return id + WINDOW_MARK + "WEEKLY_" + day(FromDate()) + "_" + day(ToDate());
}

// Without a mark, find gives npos and substr returns the whole input, so a plain id passes
// unchanged.
std::string DynamicEventInfo::IdTimeModeToNormalId(const std::string& input) { return input.substr(0, input.find(WINDOW_MARK)); }

// Only loops are cut, so another event may have the mark in its id.
std::string DynamicEventInfo::GetOriginId() const { return IsLoop() ? IdTimeModeToNormalId(id) : id; }
