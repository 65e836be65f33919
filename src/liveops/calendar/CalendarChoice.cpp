// CalendarChoice.cpp: which lines hold now, and for whom.
#include "liveops/calendar/CalendarChoice.h"

#include "config/remote/GameRemoteConfig.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "online/accounts/AuthenManager.h"

// Filters the calendar once, in the constructor, into a sorted list of running lines, and answers
// later questions from that list. NeedsSegments and NeedsRemoteSettings tell what the choice
// depends on, so a caller can ask them before it calls For. The tester status and the remote
// settings are read anew in each call of For, so its answer may change while the list stays the
// same.
static bool IsABTest(const EventInfoData& line) { return line.tag & int(eEventTagType::ABTest); }

static int64_t LastChangeOf(const EventInfoData& line) { return line.eventInfo ? line.eventInfo->lastupdate : 0; }

CalendarChoice::CalendarChoice(const std::vector<DynamicEventInfo>& calendar, const std::vector<DynamicEventTagInfo>& trials) {
  for (const DynamicEventInfo& info : calendar) {
    const bool hasManager = BaseDynamicEvent::Find(info.GetEventType()) != nullptr;
    if (!hasManager || DynamicLiveOpsManager::IsLiveOpsEvent(info.GetEventType()) || !info.IsEventActive()) continue;
    EventInfoData& line = lines.emplace_back(EventInfoData{info.GetEventType(), info});
    line.tag = info.GetTagType(trials, line.tagInfo);
  }
  // Tag bits count before the date, so a trial's line changed last week precedes an ordinary one
  // changed today. Full ties keep the calendar's order.
  std::ranges::stable_sort(lines, std::greater(),
                           [](const EventInfoData& line) { return std::pair(line.tag, LastChangeOf(line)); });
}

bool CalendarChoice::NeedsSegments() const {
  return std::ranges::any_of(lines, [](const EventInfoData& line) { return line.eventInfo->IsSegmentMode(); });
}
bool CalendarChoice::NeedsRemoteSettings() const { return std::ranges::any_of(lines, IsABTest); }

static bool HasRemoteSetting(const DynamicEventKeyValue& wanted) {
  const std::optional<RemoteConfigDataHelper> value = GameRemoteConfig::I->GetValue(wanted.key);
  // A missing setting counts as empty text, so it fits a trial that wants an empty value.
  return (value ? value->GetStringValue() : "") == wanted.val;
}

// A variant of an A/B test is for players who have all remote settings of one of its trials, and a line for testers only for
// them. Any other line is for all players.
static bool IsForThisPlayer(const EventInfoData& line) {
  const bool isForTesters = line.tag & int(eEventTagType::Beta);
  // A line with both kinds of tags must pass this test and the one for A/B trials.
  if (isForTesters && AuthenManager::I->GetUserTestType() == eUserTestType::None) return false;
  if (!IsABTest(line)) return true;
  return std::ranges::any_of(
      line.tagInfo, [](const DynamicEventTagInfo& trial) { return std::ranges::all_of(trial.info.keys, HasRemoteSetting); });
}

const EventInfoData* CalendarChoice::For(eDynamicEventType type) const {
  // The list is sorted already, so the first fit is the best one.
  for (const EventInfoData& line : lines)
    if (line.type == type && IsForThisPlayer(line)) return &line;
  return nullptr;
}
