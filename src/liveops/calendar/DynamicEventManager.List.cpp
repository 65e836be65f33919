// DynamicEventManager.List.cpp: judges the calendar: gives each event the line that holds now, and sees to it that tables are
// here before they are needed.
#include "liveops/calendar/DynamicEventManager.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/tables/DynamicEventConfigHandler.h"

// ---- When the calendar is judged

Task<> DynamicEventManager::UpdateDynamicEvent() {
  DynamicLiveOpsManager::I->UpdateDynamicLiveOps();  // The choice of lines may depend on the player's segments.
  if (calendar.IsCurrent()) co_return;
  co_await Until([this] { return hasRestoredEvents; });
  const bool hasCome = co_await calendar.Download();
  if (hasCome) HandleAllEventList();
}

void DynamicEventManager::RestartDynamicEvent() {
  calendar.Restart();
  isUpdating = true;
  areSegmentsSettled = false;
  DynamicLiveOpsManager::I->RestartDynamicLiveOps();
}

void DynamicEventManager::CatchUp() {
  if (alarm.HasNextBegun()) HandleAllEventList();
  ForEachAvailable([](BaseDynamicEvent& event) { event.CheckEventAvailable(); });
}

void DynamicEventManager::AskAgainFor(const std::string& line) {
  alarm.AddLate(line);
  const bool canAsk = DeviceInfo::Online() && !calendar.Lines().empty();
  if (canAsk) alarm.AskAgain();
}

// Whatever could not be downloaded without a network is asked for again.
void DynamicEventManager::OnInternetStatusChanged(bool online) {
  if (!online) return;
  ForEach([](BaseDynamicEvent& event) {
    if (event.EventInfo) event.FetchPictures();
  });
  if (calendar.Lines().empty()) return;
  const bool hasFailedEvent = Any([](const BaseDynamicEvent& event) { return event.EventStatus() == eEventStatus::Error; });
  if (alarm.HasLate() || hasFailedEvent) HandleAllEventList();
}

// ---- Judging the calendar

// True if the player has begun this window, and a designer has moved its first day into the future since. Such an event is
// paused until then, as if its line were missing.
static bool IsPutOff(const DynamicEventInfo& info) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(info.GetEventType());
  return event && event->CurrentEventId() == info.IdTimeMode() && info.Now() < info.FromDate();
}

Task<> DynamicEventManager::HandleAllEventList() {
  const LatestCall::Turn turn = judging.Begin();
  alarm.ForgetLate();
  std::vector<DynamicEventInfo> eventList = calendar.Lines();
  for (DynamicEventInfo& info : eventList) info.SetTimeModeInfo();
  alarm.SetForNextStart(eventList);
  std::erase_if(eventList, IsPutOff);

  const CalendarChoice choice(eventList, calendar.Trials());
  co_await WaitForAnswers(choice.NeedsSegments(), choice.NeedsRemoteSettings());
  if (turn.IsOver()) co_return;
  const std::vector<Task<>> handled = HandleChosenLines(choice, eventList);
  TellCalendarHasChanged();
  co_await Until([&handled] { return std::ranges::all_of(handled, &Task<>::Done); });
  if (turn.IsOver()) co_return;
  if (calendar.IsCurrent()) isUpdating = false;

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

// Lines of offers by rules that may soon be sold.
static std::vector<DynamicEventInfo> OffersByRules(const std::vector<DynamicEventInfo>& eventList) {
  std::vector<DynamicEventInfo> offers;
  for (const DynamicEventInfo& line : eventList) {
    const bool isOfferByRules = DynamicLiveOpsManager::IsLiveOpsEvent(line.GetEventType());
    if (isOfferByRules && line.CanPreDownload() != eTablesDue::No) offers.push_back(line);
  }
  return offers;
}

Task<> DynamicEventManager::FetchAhead(std::vector<DynamicEventInfo> eventList, LatestCall::Turn turn) {
  for (size_t i = 0; i < eventList.size(); i++) {
    if (eventList[i].CanPreDownload() != eTablesDue::Soon) continue;
    const bool areHere = co_await tables.Fetch(eventList[i]);
    if (turn.IsOver()) co_return;
    if (areHere) BeginIfLate(eventList[i]);
    else if (DynamicLiveOpsManager::IsLiveOpsEvent(eventList[i].GetEventType())) SellByLastTables(eventList[i]);
  }
  if (!alarm.HasLate()) alarm.BeginWithShortPause();
  DynamicLiveOpsManager::I->OnAllEventDownloaded(OffersByRules(eventList));

  for (size_t i = 0; i < eventList.size(); i++) {
    if (eventList[i].CanPreDownload() != eTablesDue::Later) continue;
    co_await tables.Fetch(eventList[i]);
    if (turn.IsOver()) co_return;
  }
}

// An event that has waited for these tables begins now.
void DynamicEventManager::BeginIfLate(const DynamicEventInfo& line) {
  const bool hasWaited = alarm.RemoveLate(line.id);
  if (hasWaited) HandleEvent({line.GetEventType(), line});
}

// The offer's new tables can't be had now.
void DynamicEventManager::SellByLastTables(DynamicEventInfo& line) {
  AskAgainFor(line.id);
  const bool hasLastTables = EventTables::UseLastGood(line);
  if (!hasLastTables) Log::Info("The offer " + line.id + " has no tables yet, and waits for them");
}

// Lines in which the player is must stay, even if the calendar doesn't list them any more.
void DynamicEventManager::DeleteOldLines(const std::vector<DynamicEventInfo>& eventList) {
  std::vector<std::string> linesInUse;
  ForEach([&linesInUse](const BaseDynamicEvent& event) {
    linesInUse.push_back(DynamicEventInfo::IdTimeModeToNormalId(event.CurrentEventId()));
  });
  DynamicEventConfigHandler::I->TryDeleteOldEvent(eventList, linesInUse);
}
