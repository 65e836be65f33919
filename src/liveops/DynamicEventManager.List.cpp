// DynamicEventManager.List.cpp: the calendar. Downloads it, chooses a line for each kind of event, and sees to it that
// tables are here before they are needed.
#include "liveops/DynamicEventManager.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/DynamicEventData.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "liveops/eDynamicEventType.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/ServerStatusChecker.h"
#include "online/transport/TimeOnline.h"

static constexpr const char* GET_EVENT_LIST_API = "/eventlist?clientVer={0}&country={1}";

// ---- Downloading the calendar

static Task<std::optional<DynamicEventData>> AskForCalendar() {
  const std::string url = OnlineConfig::GetURL(eOnlineDomainKey::EVENT_DOMAIN) +
                          OnlineConfig::FillPath(GET_EVENT_LIST_API,
                                                 {DeviceInfo::AppVersion(), OnlineManager::I->GetCountryCode()});
  UWROptions options = UWROptions::Account();
  UWRReply answer = co_await UWRManager::I->Send("GET", url, "", options);
  if (!answer) co_return std::nullopt;
  co_return ReadReply<DynamicEventData>(answer.text);
}

Task<> DynamicEventManager::UpdateDynamicEvent() {
  DynamicLiveOpsManager::I->UpdateDynamicLiveOps();  // The choice of lines may depend on the player's segments.
  if (hasCalendar) co_return;
  co_await Until([this] { return AuthenManager::IsAuthenedGuest() && hasRestoredEvents; });
  while (!hasCalendar) {
    std::optional<DynamicEventData> reply;
    if (ServerStatusChecker::IsServerActive()) reply = co_await AskForCalendar();
    const bool hasOtherCallFinished = hasCalendar;
    if (hasOtherCallFinished) co_return;
    if (reply && reply->IsSuccess()) {
      // The days of events are compared with the server's time, whatever the device's clock says.
      if (reply->serverTime > 0) TimeOnline::UpdateServerTime(reply->serverTime);
      hasCalendar = true;
      allEventCache = std::move(reply->data);
      allTagCache = std::move(reply->tags);
      JudgeAgain();
      co_return;
    }
    if (reply) reply->CheckServerStatus();
    co_await RealSeconds(WAIT_TIME);
  }
}

void DynamicEventManager::RestartDynamicEvent() {
  isUpdating = true;
  hasCalendar = false;
  areSegmentsSettled = false;
  DynamicLiveOpsManager::I->RestartDynamicLiveOps();
}

void DynamicEventManager::CatchUp() {
  const bool hasEventBegun = nextStart && TimeOnline::Now() >= *nextStart;
  if (hasEventBegun) JudgeAgain();
  for (BaseDynamicEvent* event : GetListBaseEvent())
    if (event->IsAvailable()) event->CheckEventAvailable();
}

void DynamicEventManager::JudgeAgain() { HandleAllEventList(allEventCache, allTagCache); }

// Whatever could not be downloaded without a network is asked for again.
void DynamicEventManager::OnInternetStatusChanged(bool online) {
  if (!online) return;
  for (BaseDynamicEvent* event : GetListBaseEvent())
    if (event->EventInfo && event->CanDownLoadDLCTextureNow()) event->DownloadContentDLC();
  if (allEventCache.empty()) return;
  const bool hasFailedEvent = Any([](const BaseDynamicEvent& event) { return event.EventStatus() == eEventStatus::Error; });
  if (!linesWithoutTables.empty() || hasFailedEvent) JudgeAgain();
}

// ---- Judging the calendar

// True if the player has begun this window, and a designer has moved its first day into the future since. Such an event is
// paused until then, as if its line were missing.
static bool IsPutOff(const DynamicEventInfo& info) {
  const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(info.GetEventType());
  return event && event->CurrentEventId() == info.IdTimeMode() && info.Now() < info.FromDate();
}

static bool IsABTest(const DynamicEventManager::EventInfoData& candidate) { return candidate.tag & int(eEventTagType::ABTest); }
static bool IsForSegments(const DynamicEventManager::EventInfoData& candidate) { return candidate.eventInfo->IsSegmentMode(); }

DynamicEventManager::Due DynamicEventManager::FindDue(const std::vector<DynamicEventInfo>& eventList) {
  Due found;
  for (const DynamicEventInfo& info : eventList) {
    const eTablesDue due = info.WhenTablesAreDue();
    if (due == eTablesDue::No) continue;
    if (!IsPutOff(info)) (due == eTablesDue::Soon ? found.soon : found.later).push_back(info);
    if (DynamicLiveOpsManager::IsLiveOpsEvent(info.GetEventType())) {
      found.offersByRules.push_back(info);
    } else if (std::optional<int64_t> seconds = info.SecondsToNextStart()) {
      const int64_t start = TimeOnline::Now() + *seconds;
      found.nextStart = std::min(found.nextStart.value_or(start), start);
    }
  }
  return found;
}

Task<> DynamicEventManager::HandleAllEventList(std::vector<DynamicEventInfo> eventList, std::vector<DynamicEventTagInfo> tagList) {
  const int turn = ++judgement;
  linesWithoutTables.clear();
  for (DynamicEventInfo& info : eventList) info.SetTimeModeInfo();
  Due due = FindDue(eventList);
  nextStart = due.nextStart;
  waitForNextStart.Stop();
  if (nextStart) waitForNextStart = StartRoutine(CRJudgeAgainAt(*nextStart));
  std::erase_if(eventList, IsPutOff);
  Candidates candidates = FindCandidates(eventList, tagList);

  // The choice may depend on answers of other systems. It doesn't wait for them for ever.
  bool needsSegments = false, needsRemoteSettings = false;
  for (const auto& [type, lines] : candidates) {
    needsSegments |= std::ranges::any_of(lines, IsForSegments);
    needsRemoteSettings |= std::ranges::any_of(lines, IsABTest);
  }
  const double giveUpTime = Clock::SinceStart() + WAIT_TIME;
  co_await Until([this, needsSegments, needsRemoteSettings, giveUpTime] {
    const bool hasAnswers = (!needsSegments || areSegmentsSettled) &&
                            (!needsRemoteSettings || GameRemoteConfig::CanUpdateGameParams);
    return hasAnswers || Clock::SinceStart() > giveUpTime;
  });
  if (turn != judgement) co_return;

  // RemoteConfig comes first: it sets the levels from which all other events are open.
  std::vector<BaseDynamicEvent*> events = GetListBaseEvent();
  std::ranges::stable_partition(
      events, [](const BaseDynamicEvent* event) { return event->EventType() == eDynamicEventType::RemoteConfig; });
  std::vector<Task<>> handled;
  for (BaseDynamicEvent* event : events)
    if (!DynamicLiveOpsManager::IsLiveOpsEvent(event->EventType()))
      handled.push_back(Choose(event, candidates[event->EventType()], eventList));
  OnSetAllEventInfoData();
  for (BaseDynamicEvent* event : events) {
    if (event->EventStatus() == eEventStatus::Running) event->CheckAvailable();
    // The server's time is known only now. An event that has ended may still have prizes, so its button must look again.
    if (!event->IsAvailable() && event->GetClaimableRewardCount() > 0)
      BaseDynamicEvent::OnAvailableChanged(event->EventType(), false);
    event->TrackProgressionUpdate();
  }
  co_await Until([&handled] { return std::ranges::all_of(handled, &Task<>::Done); });
  if (turn != judgement) co_return;
  if (hasCalendar) isUpdating = false;
  co_await FetchAhead(std::move(due));
  if (turn == judgement) DynamicEventConfigHandler::I->TryDeleteOldEvent(eventList);
}

Task<> DynamicEventManager::FetchAhead(Due due) {
  const int turn = judgement;
  for (size_t i = 0; i < due.soon.size() && turn == judgement; i++) {
    const DynamicEventInfo& info = due.soon[i];
    const bool isHere = co_await FetchTables(info);
    const bool hasWaitedForTables = isHere && std::erase(linesWithoutTables, info.id) > 0;
    if (hasWaitedForTables) HandleEvent({info.GetEventType(), info});
    auto offer = std::ranges::find(due.offersByRules, info.id, &DynamicEventInfo::id);
    if (!isHere && offer != due.offersByRules.end()) FallBack(*offer);
  }
  if (turn != judgement) co_return;
  if (linesWithoutTables.empty()) pauseBeforeAskingAgain = FIRST_PAUSE;
  DynamicLiveOpsManager::I->OnAllEventDownloaded(due.offersByRules);
  for (size_t i = 0; i < due.later.size() && turn == judgement; i++) co_await FetchTables(due.later[i]);
}

// Looks at the clock several times on the way, since the clock may be corrected meanwhile.
Routine DynamicEventManager::CRJudgeAgainAt(int64_t time) {
  constexpr int64_t LONGEST_SLEEP = 15;  // Seconds.
  while (TimeOnline::Now() < time) {
    const int64_t sleep = std::min(time - TimeOnline::Now(), LONGEST_SLEEP);
    co_await RealSeconds(double(sleep));
  }
  JudgeAgain();
}

// ---- Choosing

DynamicEventManager::Candidates DynamicEventManager::FindCandidates(const std::vector<DynamicEventInfo>& eventList,
                                                                    const std::vector<DynamicEventTagInfo>& tagList) const {
  Candidates candidates;
  for (const auto& [type, event] : registerDict) {
    if (DynamicLiveOpsManager::IsLiveOpsEvent(type)) continue;
    for (const DynamicEventInfo& info : eventList) {
      if (info.GetEventType() != type || !info.IsEventActive()) continue;
      EventInfoData candidate{type, info};
      candidate.tag = info.GetTagType(tagList, candidate.tagInfo);
      candidates[type].push_back(candidate);
    }
  }
  return candidates;
}

static bool HasRemoteSetting(const DynamicEventKeyValue& wanted) {
  const std::optional<RemoteConfigDataHelper> value = GameRemoteConfig::I->GetValue(wanted.key);
  return (value ? value->GetStringValue() : "") == wanted.val;
}

// A variant of an A/B test is for players who have all remote settings of one of its trials. Any other line is for all
// players.
static bool IsForThisPlayer(const DynamicEventManager::EventInfoData& candidate) {
  if (!IsABTest(candidate)) return true;
  return std::ranges::any_of(
      candidate.tagInfo, [](const DynamicEventTagInfo& trial) { return std::ranges::all_of(trial.info.keys, HasRemoteSetting); });
}

// Lines that belong to trials go first, then the line that was changed last. If no line fits, the event goes on with its
// last one.
Task<> DynamicEventManager::Choose(BaseDynamicEvent* event, std::vector<EventInfoData>& candidates,
                                   const std::vector<DynamicEventInfo>& eventList) {
  std::ranges::stable_sort(candidates, std::greater(), [](const EventInfoData& candidate) {
    return std::pair(candidate.tag, candidate.eventInfo->lastupdate);
  });
  auto chosen = std::ranges::find_if(candidates, IsForThisPlayer);
  if (chosen == candidates.end()) return FollowLine(event, eventList);
  const bool isKnownMode = chosen->eventInfo->IsNormalMode() || chosen->eventInfo->IsSegmentMode();
  Task<> handled;
  if (isKnownMode) handled = HandleEvent(*chosen);
  OnSetEventInfoData(event->EventType(), *chosen);
  return handled;
}

// The event doesn't run now by the calendar, but its last line may have been edited. The calendar lists the last window of
// each line for a while, so that a designer can make it longer even after its end. If the line is missing before its
// planned end, the event is paused. That is also saved for the next start without a network. The designer can put the line
// back.
Task<> DynamicEventManager::FollowLine(BaseDynamicEvent* event, const std::vector<DynamicEventInfo>& eventList) {
  if (!event->EventInfo) return {};
  auto line = std::ranges::find(eventList, event->EventInfo->id, &DynamicEventInfo::id);
  if (line != eventList.end()) return HandleEvent({event->EventType(), *line});
  const bool isBeforeItsEnd = event->IsEventActive();
  if (!isBeforeItsEnd) return {};
  event->TakeOff();
  DynamicEventConfigHandler::I->Remember(event->EventType(), *event->EventInfo);
  return HandleEvent({event->EventType()});
}

// ---- Tables

// Players who are in this window already keep the group of players with which they have begun it.
static void ChooseSettings(const BaseDynamicEvent& event, DynamicEventInfo& info) {
  const bool isInWindow = event.CurrentEventId() == info.IdTimeMode();
  info.SetCurrentInfo(isInWindow ? event.Record().segmentName : "");
}

static DynamicEventConfigHandler::Urls MissingTables(const BaseDynamicEvent& event, const DynamicEventInfo& info) {
  DynamicEventConfigHandler::Urls urls = event.KeyUrlDict;
  for (const auto& [key, value] : info.CurInfo->keys)
    if (urls.Contains(key)) urls.Set(key, value);
  DynamicEventConfigHandler::I->CheckConfigStatus(info, event.EventType(), urls);
  return urls;
}

Task<bool> DynamicEventManager::FetchTables(DynamicEventInfo info) {
  DynamicEventConfigHandler& tables = *DynamicEventConfigHandler::I;
  const eDynamicEventType type = info.GetEventType();
  const BaseDynamicEvent* event = GetBaseEvent(type);
  if (!event) co_return false;
  KeepTables(*event, info);
  if (!info.CurInfo) ChooseSettings(*event, info);
  const bool needsNoTables = !info.CurInfo;
  if (needsNoTables) co_return true;
  if (!MissingTables(*event, info).Empty()) {
    const Semaphore::Permit permit = co_await downloads.Wait();
    // Another call may be downloading the same tables.
    co_await Until([&tables, &info] { return !tables.IsDownloading(info.id); });
    const DynamicEventConfigHandler::Urls urls = MissingTables(*event, info);
    if (!urls.Empty()) tables.DownloadConfig(type, info, urls);
    co_await Until([&tables, &info] { return !tables.IsDownloading(info.id); });
  }
  const bool isHere = MissingTables(*event, info).Empty();
  if (isHere) tables.Remember(type, info);
  co_return isHere;
}

bool DynamicEventManager::FallBack(DynamicEventInfo& info) {
  AskAgainFor(info.id);
  const BaseDynamicEvent* event = GetBaseEvent(info.GetEventType());
  const std::optional<DynamicEventInfo> last = DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(info.GetEventType(),
                                                                                                       info.id);
  if (!event || !last) return false;
  info.TakeTablesOf(*last);
  ChooseSettings(*event, info);
  return info.CurInfo && MissingTables(*event, info).Empty();
}
