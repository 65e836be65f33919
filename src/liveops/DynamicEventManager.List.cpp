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
static constexpr eDynamicEventType FIRST = eDynamicEventType::RemoteConfig;
static constexpr int64_t LOOK_EVERY = 15;  // seconds, for the start of the next event

// ---- Fetching

Task<> DynamicEventManager::UpdateDynamicEvent() {
  DynamicLiveOpsManager::I->UpdateDynamicLiveOps();  // the choice of events may need its segments
  if (isFinishGetEventList) co_return;
  co_await Until([this] { return AuthenManager::IsAuthenedGuest() && isFinishUpdateFromSave; });
  while (!isFinishGetEventList) {
    std::optional<DynamicEventData> reply;
    if (ServerStatusChecker::IsServerActive()) {
      std::string url = OnlineConfig::GetURL(eOnlineDomainKey::EVENT_DOMAIN) +
                        OnlineConfig::FillPath(GET_EVENT_LIST_API, {DeviceInfo::AppVersion(), OnlineManager::I->GetCountryCode()});
      UWROptions options = UWROptions::Account();
      UWRReply answer = co_await UWRManager::I->Send("GET", url, "", options);
      if (answer) reply = ReadReply<DynamicEventData>(answer.text);
    }
    if (isFinishGetEventList) co_return;  // another call was faster
    if (reply && reply->IsSuccess()) {
      // Judged by the server's time, whatever this device's clock says.
      if (reply->serverTime > 0) TimeOnline::UpdateServerTime(reply->serverTime);
      isFinishGetEventList = true;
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
  isFinishGetEventList = false;
  isFinishUpdateLiveOps = false;
  DynamicLiveOpsManager::I->RestartDynamicLiveOps();
}

void DynamicEventManager::CatchUp() {
  if (nextStart && TimeOnline::Now() >= *nextStart) JudgeAgain();
  for (BaseDynamicEvent* event : GetListBaseEvent())
    if (event->IsAvailable()) event->CheckEventAvailable();
}

void DynamicEventManager::JudgeAgain() { HandleAllEventList(allEventCache, allTagCache); }

// What could not be fetched gets another chance.
void DynamicEventManager::OnInternetStatusChanged(bool online) {
  if (!online) return;
  // Without its pictures an event neither shows nor counts.
  for (BaseDynamicEvent* event : GetListBaseEvent())
    if (event->EventInfo && event->CanDownLoadDLCTextureNow()) event->DownloadContentDLC();
  if (allEventCache.empty()) return;
  if (!missing.empty() || Any([](const BaseDynamicEvent& event) { return event.EventStatus() == eEventStatus::Error; }))
    JudgeAgain();
}

// ---- Judging the list

// He has begun it, and its first day has been moved since: until then it is paused, as if its line were out.
static bool IsPutOff(const DynamicEventInfo& info) {
  const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(info.GetEventType());
  return event && event->CurrentEventId() == info.IdTimeMode() && info.Now() < info.FromDate();
}

static bool IsABTest(const DynamicEventManager::EventInfoData& candidate) { return candidate.tag & int(eEventTagType::ABTest); }

DynamicEventManager::Due DynamicEventManager::FindDue(const std::vector<DynamicEventInfo>& eventList) {
  Due found;
  for (const DynamicEventInfo& info : eventList) {
    int due = info.CanPreDownload();
    if (due == 0) continue;
    if (!IsPutOff(info)) (due == 1 ? found.soon : found.later).push_back(info);
    if (DynamicLiveOpsManager::IsLiveOpsEvent(info.GetEventType())) found.offersByRules.push_back(info);
    else if (std::optional<int64_t> seconds = info.SecondsToNextStart())
      found.nextStart = std::min(found.nextStart.value_or(INT64_MAX), TimeOnline::Now() + *seconds);
  }
  return found;
}

Task<> DynamicEventManager::HandleAllEventList(std::vector<DynamicEventInfo> eventList, std::vector<DynamicEventTagInfo> tagList) {
  int mine = ++judgement;
  missing.clear();
  for (DynamicEventInfo& info : eventList) info.SetTimeModeInfo();
  Due due = FindDue(eventList);
  nextStart = due.nextStart;
  waitNextEventThread.Stop();
  if (nextStart) waitNextEventThread = StartRoutine(CRWaitForNextEvent(*nextStart));
  std::erase_if(eventList, IsPutOff);
  // The gates of all others come first.
  Candidates candidates = FindCandidates(eventList, tagList);
  bool segments = false, settings = false;  // does the choice depend on them?
  for (const auto& [type, list] : candidates)
    for (const EventInfoData& candidate : list) {
      segments |= candidate.eventInfo->IsSegmentMode();
      settings |= IsABTest(candidate);
    }
  double end = Clock::SinceStart() + WAIT_TIME;
  co_await Until([this, segments, settings, end] {
    bool known = (!segments || isFinishUpdateLiveOps) && (!settings || GameRemoteConfig::CanUpdateGameParams);
    return known || Clock::SinceStart() > end;
  });
  if (mine != judgement) co_return;
  std::vector<BaseDynamicEvent*> events = GetListBaseEvent();
  std::ranges::stable_partition(events, [](const BaseDynamicEvent* event) { return event->EventType() == FIRST; });
  std::vector<Task<>> handled;
  for (BaseDynamicEvent* event : events)
    if (!DynamicLiveOpsManager::IsLiveOpsEvent(event->EventType()))
      handled.push_back(Choose(event, candidates[event->EventType()], eventList));
  OnSetAllEventInfoData();
  for (BaseDynamicEvent* event : events) {
    if (event->EventStatus() == eEventStatus::Running) event->CheckAvailable();
    // Only now the time is certain: what has ended may owe the player something.
    if (!event->IsAvailable() && event->GetClaimableRewardCount() > 0)
      BaseDynamicEvent::OnAvailableChanged(event->EventType(), false);
    event->TrackProgressionUpdate();
  }
  co_await Until([&handled] { return std::ranges::all_of(handled, &Task<>::Done); });
  if (mine != judgement) co_return;
  isUpdating &= !isFinishGetEventList;
  co_await FetchAhead(std::move(due));
  if (mine == judgement) DynamicEventConfigHandler::I->TryDeleteOldEvent(eventList);
}

Task<> DynamicEventManager::FetchAhead(Due due) {
  int mine = judgement;
  for (size_t i = 0; i < due.soon.size() && mine == judgement; i++) {
    const DynamicEventInfo& info = due.soon[i];
    bool isHere = co_await FetchTables(info);
    if (isHere && std::erase(missing, info.id) > 0) HandleEvent({info.GetEventType(), info});  // the second try
    auto offer = std::ranges::find(due.offersByRules, info.id, &DynamicEventInfo::id);
    if (!isHere && offer != due.offersByRules.end()) FallBack(*offer);
  }
  if (mine != judgement) co_return;
  if (missing.empty()) pause = FIRST_PAUSE;
  DynamicLiveOpsManager::I->OnAllEventDownloaded(due.offersByRules);
  for (size_t i = 0; i < due.later.size() && mine == judgement; i++) co_await FetchTables(due.later[i]);
}

Routine DynamicEventManager::CRWaitForNextEvent(int64_t startTime) {
  while (TimeOnline::Now() < startTime) {
    int64_t left = std::min(startTime - TimeOnline::Now(), LOOK_EVERY);
    co_await RealSeconds(double(left));
  }
  JudgeAgain();
}

// ---- Choosing

DynamicEventManager::Candidates DynamicEventManager::FindCandidates(const std::vector<DynamicEventInfo>& eventList,
                                                                    const std::vector<DynamicEventTagInfo>& tagList) const {
  Candidates candidates;
  for (const auto& [type, event] : registerDict)
    for (const DynamicEventInfo& info : eventList) {
      if (info.GetEventType() != type || DynamicLiveOpsManager::IsLiveOpsEvent(type) || !info.IsEventActive()) continue;
      EventInfoData candidate{type, info};
      candidate.tag = info.GetTagType(tagList, candidate.tagInfo);
      candidates[type].push_back(candidate);
    }
  return candidates;
}

// A variant of an A/B test is for those whose remote settings are the ones that it names.
static bool IsForThisPlayer(const DynamicEventManager::EventInfoData& candidate) {
  if (!IsABTest(candidate)) return true;
  return std::any_of(candidate.tagInfo.begin(), candidate.tagInfo.end(), [](const DynamicEventTagInfo& tag) {
    return std::all_of(tag.info.keys.begin(), tag.info.keys.end(), [](const DynamicEventKeyValue& wanted) {
      std::optional<RemoteConfigDataHelper> value = GameRemoteConfig::I->GetValue(wanted.key);
      return (value ? value->GetStringValue() : "") == wanted.val;
    });
  });
}

// Trials go before the rest, then what was changed last. When none fits, the manager keeps the event that it has.
Task<> DynamicEventManager::Choose(BaseDynamicEvent* event, std::vector<EventInfoData>& candidates,
                                   const std::vector<DynamicEventInfo>& eventList) {
  std::stable_sort(candidates.begin(), candidates.end(), [](const EventInfoData& a, const EventInfoData& b) {
    return std::pair(a.tag, a.eventInfo->lastupdate) > std::pair(b.tag, b.eventInfo->lastupdate);
  });
  auto chosen = std::find_if(candidates.begin(), candidates.end(), IsForThisPlayer);
  if (chosen == candidates.end()) return FollowLine(event, eventList);
  Task<> handled;
  if (chosen->eventInfo->IsNormalMode() || chosen->eventInfo->IsSegmentMode()) handled = HandleEvent(*chosen);
  OnSetEventInfoData(event->EventType(), *chosen);
  return handled;
}

// Its days are those of its line, also when it is over: that may have been made longer. The list names the last window of each line
// for that. One that is missing before its planned end is paused, also for the next start without a network: whoever has taken its line
// out, or has mistaken its first day, can put it right.
Task<> DynamicEventManager::FollowLine(BaseDynamicEvent* event, const std::vector<DynamicEventInfo>& eventList) {
  if (!event->EventInfo) return {};
  auto line = std::ranges::find(eventList, event->EventInfo->id, &DynamicEventInfo::id);
  if (line != eventList.end()) return HandleEvent({event->EventType(), *line});
  if (!event->IsEventActive()) return {};
  event->TakeOff();
  DynamicEventConfigHandler::I->Remember(event->EventType(), *event->EventInfo);
  return HandleEvent({event->EventType()});
}

// ---- Tables

// Who is in this window already keeps the settings with which he has begun.
static void ChooseSettings(const BaseDynamicEvent& event, DynamicEventInfo& info) {
  info.SetCurrentInfo(event.CurrentEventId() == info.IdTimeMode() ? event.Record().segmentName : "");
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
  eDynamicEventType type = info.GetEventType();
  const BaseDynamicEvent* event = GetBaseEvent(type);
  if (!event) co_return false;
  KeepTables(*event, info);
  if (!info.CurInfo) ChooseSettings(*event, info);
  if (!info.CurInfo) co_return true;  // there are none for him
  if (!MissingTables(*event, info).Empty()) {
    const Semaphore::Permit permit = co_await smpSlim.Wait();
    // Somebody else may be fetching the same ones.
    co_await Until([&tables, &info] { return !tables.IsDownloading(info.id); });
    if (DynamicEventConfigHandler::Urls urls = MissingTables(*event, info); !urls.Empty()) tables.DownloadConfig(type, info, urls);
    co_await Until([&tables, &info] { return !tables.IsDownloading(info.id); });
  }
  bool isHere = MissingTables(*event, info).Empty();
  if (isHere) tables.Remember(type, info);
  co_return isHere;
}

bool DynamicEventManager::FallBack(DynamicEventInfo& info) {
  AskAgain(info.id);
  const BaseDynamicEvent* event = GetBaseEvent(info.GetEventType());
  auto last = DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(info.GetEventType(), info.id);
  if (!event || !last) return false;
  TakeTables(*last, info);
  ChooseSettings(*event, info);
  return info.CurInfo && MissingTables(*event, info).Empty();
}
