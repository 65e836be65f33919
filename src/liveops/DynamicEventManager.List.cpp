// DynamicEventManager.List.cpp: the calendar. Downloads it, gives each event the line that holds now, and sees to it that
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
  const LatestCall::Turn turn = askingForCalendar.Begin();
  co_await Until([this] { return AuthenManager::IsAuthenedGuest() && hasRestoredEvents; });
  while (!turn.IsOver()) {
    std::optional<DynamicEventData> reply;
    if (ServerStatusChecker::IsServerActive()) reply = co_await AskForCalendar();
    // If the player has signed in anew meanwhile, this may be the calendar of somebody else.
    if (turn.IsOver()) co_return;
    if (reply && reply->IsSuccess()) {
      TakeCalendar(*reply);
      co_return;
    }
    if (reply) reply->CheckServerStatus();
    co_await RealSeconds(WAIT_TIME);
  }
}

void DynamicEventManager::TakeCalendar(DynamicEventData& calendar) {
  // The days of events are compared with the server's time, whatever the device's clock says.
  if (calendar.serverTime > 0) TimeOnline::UpdateServerTime(calendar.serverTime);
  hasCalendar = true;
  allEventCache = std::move(calendar.data);
  allTagCache = std::move(calendar.tags);
  JudgeAgain();
}

void DynamicEventManager::RestartDynamicEvent() {
  askingForCalendar.End();
  isUpdating = true;
  hasCalendar = false;
  areSegmentsSettled = false;
  DynamicLiveOpsManager::I->RestartDynamicLiveOps();
}

// ---- When the calendar is judged

void DynamicEventManager::JudgeAgain() { HandleAllEventList(allEventCache, allTagCache); }

// Looks at the clock several times on the way, since the clock may be corrected meanwhile.
Routine DynamicEventManager::CRJudgeAgainAt(int64_t time) {
  constexpr int64_t LONGEST_SLEEP = 15;  // Seconds.
  while (TimeOnline::Now() < time) {
    const int64_t sleep = std::min(time - TimeOnline::Now(), LONGEST_SLEEP);
    co_await RealSeconds(double(sleep));
  }
  JudgeAgain();
}

void DynamicEventManager::PlanNextStart(const std::vector<DynamicEventInfo>& eventList) {
  nextStart.reset();
  for (const DynamicEventInfo& info : eventList) {
    const bool isNear = info.WhenTablesAreDue() != eTablesDue::No;
    const std::optional<int64_t> seconds = info.SecondsToNextStart();
    if (!isNear || !seconds || DynamicLiveOpsManager::IsLiveOpsEvent(info.GetEventType())) continue;
    const int64_t start = TimeOnline::Now() + *seconds;
    nextStart = std::min(nextStart.value_or(start), start);
  }
  waitForNextStart.Stop();
  if (nextStart) waitForNextStart = StartRoutine(CRJudgeAgainAt(*nextStart));
}

void DynamicEventManager::CatchUp() {
  const bool hasEventBegun = nextStart && TimeOnline::Now() >= *nextStart;
  if (hasEventBegun) JudgeAgain();
  ForEachAvailable([](BaseDynamicEvent& event) { event.CheckEventAvailable(); });
}

void DynamicEventManager::AskAgainFor(const std::string& line) {
  lateTables.Add(line);
  if (!DeviceInfo::Online() || allEventCache.empty() || askAgain.Running()) return;
  askAgain = StartRoutine(CRJudgeAgainAt(TimeOnline::Now() + lateTables.TakePause()));
}

// Whatever could not be downloaded without a network is asked for again.
void DynamicEventManager::OnInternetStatusChanged(bool online) {
  if (!online) return;
  ForEach([](BaseDynamicEvent& event) {
    if (event.EventInfo) event.FetchPictures();
  });
  if (allEventCache.empty()) return;
  const bool hasFailedEvent = Any([](const BaseDynamicEvent& event) { return event.EventStatus() == eEventStatus::Error; });
  if (!lateTables.IsEmpty() || hasFailedEvent) JudgeAgain();
}

// ---- Judging the calendar

// True if the player has begun this window, and a designer has moved its first day into the future since. Such an event is
// paused until then, as if its line were missing.
static bool IsPutOff(const DynamicEventInfo& info) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(info.GetEventType());
  return event && event->CurrentEventId() == info.IdTimeMode() && info.Now() < info.FromDate();
}

Task<> DynamicEventManager::HandleAllEventList(std::vector<DynamicEventInfo> eventList, std::vector<DynamicEventTagInfo> tagList) {
  const LatestCall::Turn turn = judging.Begin();
  lateTables.Clear();
  for (DynamicEventInfo& info : eventList) info.SetTimeModeInfo();
  PlanNextStart(eventList);
  std::erase_if(eventList, IsPutOff);

  const CalendarChoice choice(eventList, tagList);
  co_await WaitForAnswers(choice.NeedsSegments(), choice.NeedsRemoteSettings());
  if (turn.IsOver()) co_return;
  const std::vector<Task<>> handled = HandleChosenLines(choice, eventList);
  TellCalendarHasChanged();
  co_await Until([&handled] { return std::ranges::all_of(handled, &Task<>::Done); });
  if (turn.IsOver()) co_return;
  if (hasCalendar) isUpdating = false;

  co_await FetchAhead(eventList, turn);
  if (!turn.IsOver()) DeleteOldLines(eventList);
}

// The choice doesn't wait for other systems for ever.
Task<> DynamicEventManager::WaitForAnswers(bool needsSegments, bool needsRemoteSettings) {
  const double giveUpTime = Clock::SinceStart() + WAIT_TIME;
  co_await Until([this, needsSegments, needsRemoteSettings, giveUpTime] {
    const bool hasAnswers = (!needsSegments || areSegmentsSettled) &&
                            (!needsRemoteSettings || GameRemoteConfig::CanUpdateGameParams);
    return hasAnswers || Clock::SinceStart() > giveUpTime;
  });
}

std::vector<Task<>> DynamicEventManager::HandleChosenLines(const CalendarChoice& choice,
                                                           const std::vector<DynamicEventInfo>& eventList) {
  std::vector<BaseDynamicEvent*> events = GetListBaseEvent();
  // RemoteConfig comes first: it sets the levels from which all other events are open.
  std::ranges::stable_partition(
      events, [](const BaseDynamicEvent* event) { return event->EventType() == eDynamicEventType::RemoteConfig; });
  std::vector<Task<>> handled;
  for (BaseDynamicEvent* event : events) {
    if (DynamicLiveOpsManager::IsLiveOpsEvent(event->EventType())) continue;
    const EventInfoData* chosen = choice.For(event->EventType());
    if (!chosen) {
      handled.push_back(FollowLine(event, eventList));
      continue;
    }
    const bool isKnownMode = chosen->eventInfo->IsNormalMode() || chosen->eventInfo->IsSegmentMode();
    if (isKnownMode) handled.push_back(HandleEvent(*chosen));
    OnSetEventInfoData(event->EventType(), *chosen);
  }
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

void DynamicEventManager::TellCalendarHasChanged() {
  OnSetAllEventInfoData();
  ForEach([](BaseDynamicEvent& event) {
    if (event.EventStatus() == eEventStatus::Running) event.CheckAvailable();
    // The server's time is known only now. An event that has ended may still have prizes, so its button must look again.
    const bool hasPrizesAfterEnd = !event.IsAvailable() && event.GetClaimableRewardCount() > 0;
    if (hasPrizesAfterEnd) BaseDynamicEvent::OnAvailableChanged(event.EventType(), false);
    event.TrackProgressionUpdate();
  });
}

// ---- Tables that are needed next

Task<> DynamicEventManager::FetchAhead(std::vector<DynamicEventInfo> eventList, LatestCall::Turn turn) {
  std::vector<DynamicEventInfo> offersByRules;
  for (size_t i = 0; i < eventList.size(); i++) {
    DynamicEventInfo& line = eventList[i];
    const eTablesDue due = line.WhenTablesAreDue();
    const bool isOfferByRules = DynamicLiveOpsManager::IsLiveOpsEvent(line.GetEventType());
    if (due == eTablesDue::Soon) {
      const bool areHere = co_await tables.Fetch(line);
      if (turn.IsOver()) co_return;
      const bool hasWaitedForTables = areHere && lateTables.Remove(line.id);
      if (hasWaitedForTables) HandleEvent({line.GetEventType(), line});
      if (!areHere && isOfferByRules) {
        AskAgainFor(line.id);
        EventTables::UseLastGood(line);
      }
    }
    if (due != eTablesDue::No && isOfferByRules) offersByRules.push_back(line);
  }
  if (lateTables.IsEmpty()) lateTables.BeginWithShortPause();
  DynamicLiveOpsManager::I->OnAllEventDownloaded(offersByRules);

  for (size_t i = 0; i < eventList.size(); i++) {
    if (eventList[i].WhenTablesAreDue() != eTablesDue::Later) continue;
    co_await tables.Fetch(eventList[i]);
    if (turn.IsOver()) co_return;
  }
}

// Lines in which the player is must stay, even if the calendar doesn't list them any more.
void DynamicEventManager::DeleteOldLines(const std::vector<DynamicEventInfo>& eventList) {
  std::vector<std::string> linesInUse;
  ForEach([&linesInUse](const BaseDynamicEvent& event) {
    linesInUse.push_back(DynamicEventInfo::IdTimeModeToNormalId(event.CurrentEventId()));
  });
  DynamicEventConfigHandler::I->TryDeleteOldEvent(eventList, linesInUse);
}
