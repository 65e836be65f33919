// BaseDynamicEvent.cpp: the steps of an event's life, its pictures and its time.
#include "liveops/BaseDynamicEvent.h"

#include <cassert>

#include "downloads/DLCManager.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/WindowChange.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/EventRemoteConfigManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/tables/DynamicEventConfigHandler.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "player/GameData.h"
#include "services/server/TimeOnline.h"

// Takes one scheduled event from a line of the calendar to the end of its window. The steps build
// on each other: ApplyEventInfo stores the line, HandleIfNewEvent picks the window and with it
// CurInfo, TakeSettings reads CurInfo, and OnSuccessDownload sets the status to Running, without
// which nothing is available. From then on CheckAvailable weighs status, time, level and end
// condition, and passes the answer to SetIsAvailable, which tells listeners only what they haven't
// heard. While the event is available, a routine watches its remaining time each second.
FIELDS_OF(BaseDynamicEvent)

BaseDynamicEvent* BaseDynamicEvent::Find(eDynamicEventType type) { return DynamicEventManager::GetBaseEvent(type); }

void BaseDynamicEvent::RegisterAs(const char* saveName) { SaveGameManager::I->RegisterMandatoryData(saveName, this); }

void BaseDynamicEvent::ReadTable(const std::string& eventId, const std::string& key, const ValueType& list, void* rows) const {
  const std::string line = DynamicEventInfo::IdTimeModeToNormalId(eventId);
  DynamicEventConfigHandler::I->GetConfig(EventType(), line, key, list, rows);
  // The present line's table stands in if the wanted one gave no rows. If both are the same line,
  // a second reading would find nothing more.
  const bool canTakePresent = list.count(rows) == 0 && EventInfo && EventInfo->id != line;
  if (canTakePresent) DynamicEventConfigHandler::I->GetConfig(EventType(), EventInfo->id, key, list, rows);
}

// ---- The steps

void BaseDynamicEvent::TakeOff() { EventInfo->TakeOff(); }

void BaseDynamicEvent::ApplyEventInfo(const DynamicEventInfo& eventInfo, bool fromSave) {
  // This must be asked before EventInfo is overwritten, because IsTakenOff and PausedSince still
  // have to describe the old line.
  const bool isBackInCalendar = IsTakenOff() && eventInfo.IsStatusActive() && !fromSave;
  // A line that was missing from second 1000 to 4600 gives a pause of 3600. If the clock was set
  // back meanwhile, the pause is 0 and not negative.
  if (isBackInCalendar) GoOnAfter(std::max<int64_t>(0, TimeOnline::Now() - EventInfo->PausedSince()));
  EventInfo = eventInfo;
  EventInfo->SetTimeModeInfo();
  eventStatus = eEventStatus::New;
  isAvailable = false;  // CheckAvailable decides this anew in a moment, so no listener is told yet.
  toldAvailable.reset();
  IsLoadFromSave = fromSave;
  // The old Tracked ends here, and with it the listeners of the former line, which would otherwise
  // pile up. This comes before ListenUntilOver and RegisterCallback, since they tie their
  // listeners to the new one.
  untilOver = std::make_unique<Tracked>();
  ListenUntilOver(GameData::OnMaxLevelChanged, &BaseDynamicEvent::CheckEventAvailable);
  RegisterCallback();
}

void BaseDynamicEvent::BeginAnew() {
  if (CurrentEventId().empty()) return;  // The last window was left already, and must stay known.
  // Window() falls back on lastEventId, so what is owed can still be found. The empty eventId then
  // makes HandleIfNewEvent see another window.
  OwnRecord().lastEventId = CurrentEventId();
  OwnRecord().eventId.clear();
}

void BaseDynamicEvent::HandleIfNewEvent() {
  assert(EventInfo && "ApplyEventInfo comes first");
  const std::string& current = CurrentEventId();
  // An offer by rules that still runs keeps its window, whatever line sells it now.
  const bool isRunningOffer = DynamicLiveOpsManager::IsLiveOpsEvent(EventType()) && !CheckEndCondition();
  const bool isOtherWindow = current.empty() || (!isRunningOffer && EventInfo->IdTimeMode() != current);
  bool isNewToPlayer = false;
  if (isOtherWindow) isNewToPlayer = WindowChange(*this).Run();
  if (!isNewToPlayer) GoOnInWindow();
  if (!EventInfo->CurInfo) SetEventStatus(eEventStatus::Error);
}

void BaseDynamicEvent::GoOnInWindow() {
  EventInfo->SetCurrentInfo(Record().segmentName);
  if (IsLoadFromSave) return;
  // A designer may have changed the days of the window.
  OwnRecord().useTimeZone = EventInfo->UseTimeZone();
  OwnRecord().endTimePlay = EventInfo->ToDate();
}

// Unknown settings are for other versions of the game, so they are passed over. Those that the server doesn't send have their
// usual value, whatever the last line said.
bool BaseDynamicEvent::TakeSettings() {
  if (eventStatus == eEventStatus::Error) return false;
  assert(EventInfo && EventInfo->CurInfo && "HandleIfNewEvent comes first");
  const bool readsSettingsItself = EventType() == eDynamicEventType::RemoteConfig;
  if (readsSettingsItself) return true;
  // The copy is taken once, before a line has changed KeyDict. If a setting is usually 5 and one
  // line sends 8, the next line that leaves it out gets 5 again, not 8.
  if (!usualSettings) usualSettings = KeyDict;
  KeyDict = *usualSettings;
  for (auto& [key, url] : KeyUrlDict) url.clear();
  for (const auto& [key, value] : EventInfo->CurInfo->keys)
    for (auto* known : {&KeyDict, &KeyUrlDict}) {
      if (!known->Contains(key)) continue;
      if (value.empty()) {
        SetEventStatus(eEventStatus::Error);
        return false;
      }
      known->Set(key, value);
    }
  return true;
}

void BaseDynamicEvent::OnSuccessDownload() {
  // Running comes first, since CheckAvailable asks IsOn, which needs this status. If HandleConfig
  // fails, Error replaces it.
  SetEventStatus(eEventStatus::Running);
  if (HandleConfig()) {
    CheckAvailable();
    OnRunning();
  } else {
    SetEventStatus(eEventStatus::Error);
  }
  SetDataChanged();
  FetchPictures();  // The settings may have named another theme.
}

void BaseDynamicEvent::OnEndEvent() {
  SetEventStatus(eEventStatus::Stopped);
  DynamicLiveOpsManager::I->OnLiveOpsEventEnded(EventType(), CurrentEventId());
}

void BaseDynamicEvent::CountPlay() {
  OwnRecord().CheckPlayActivity();
  SetDataChanged();
}

void BaseDynamicEvent::CheckEventAvailable() {
  // Still New means that the steps haven't got through, perhaps for want of a level, so they are
  // tried again. They may change the status, which is therefore read anew below.
  if (eventStatus == eEventStatus::New) DynamicEventManager::I->ReHandleEvent(this);
  if (eventStatus != eEventStatus::Running) return;
  const bool isWindowOver = isAvailable && GetRemainTime() < 0;
  // An event that comes again may have its next window already. Without a network, the player's record simply goes on in
  // it.
  if (isWindowOver) EventInfo->SetTimeModeInfo();
  CheckAvailable();
  // The event was available before and after, so SetIsAvailable has told nobody. The end has
  // moved, though, and listeners must learn of it.
  const bool hasNewEnd = isWindowOver && isAvailable;
  if (hasNewEnd) OnAvailableChanged(EventType(), IsAvailable());
}

// ---- Status

void BaseDynamicEvent::SetEventStatus(eEventStatus status) {
  if (status == eEventStatus::Error && eventStatus != status)
    Log::Warning(NameOf(EventType()) + " can't run: a setting or a table of " + (EventInfo ? EventInfo->id : "it") +
                 " is missing, empty or broken");
  eventStatus = status;
  const bool isAtEnd = status == eEventStatus::Stopped || status == eEventStatus::Closed || status == eEventStatus::Error;
  if (!isAtEnd) return;
  UnRegisterCallback();
  SetIsAvailable(false);
}

bool BaseDynamicEvent::HasRun() const {
  return eventStatus == eEventStatus::Running || eventStatus == eEventStatus::Stopped || eventStatus == eEventStatus::Closed;
}

bool BaseDynamicEvent::IsEventReady(bool needToCheckInternet) const {
  return (!needToCheckInternet || DeviceInfo::Online()) && eventStatus == eEventStatus::Running;
}

bool BaseDynamicEvent::HasEnded() const {
  if (!EventInfo || IsAvailable()) return false;
  const bool isTimeOver = TimeOnline::IsServerTimeReady() && GetRemainTime() < 0;
  return IsTakenOff() || isTimeOver;
}

void BaseDynamicEvent::SetIsAvailable(bool available) {
  isAvailable = available;
  // This compares with what listeners were told, not with isAvailable, so an offer is announced
  // when HasCome turns true. An empty toldAvailable equals neither answer, so the first one after
  // a new line is told in any case.
  if (toldAvailable == IsAvailable()) return;
  // Stored before the event is raised, so that a listener that leads back here doesn't raise it
  // again.
  toldAvailable = IsAvailable();
  OnAvailableChanged(EventType(), IsAvailable());
  if (!available && CheckEndCondition()) DynamicLiveOpsManager::I->OnLiveOpsEventEnded(EventType(), CurrentEventId());
}

void BaseDynamicEvent::CheckAvailable() {
  const bool available = IsOn() && !CheckEndCondition();
  if (available && !isAvailable) PrepareAvailable();
  // Read before SetIsAvailable overwrites it. After a new line toldAvailable is empty, so an event
  // that goes on counts as beginning again and gets fresh routines.
  const bool wasToldAvailable = toldAvailable == true;
  SetIsAvailable(available);
  const bool begins = IsAvailable() && !wasToldAvailable;
  if (!begins) return;
  // The old routine may be in its pause of a second while isAvailable goes false and true again.
  // It would then live on beside the new one.
  crCheckTime.Stop();
  crCheckTime = StartRoutine(CRCheckTime());
  if (onDayEnd) StartCountDownTimer();
  if (OwnRecord().CheckJoinEvent(&*EventInfo)) {
    EventTracking::TrackEventStart(EventType());
    OnJoined();
  }
  SetDataChanged();
}

Routine BaseDynamicEvent::CRCheckTime() {
  while (isAvailable) {
    // Once time is over, CheckEventAvailable looks for a next window. If there is none,
    // isAvailable goes false and the loop ends.
    if (GetRemainTime() < 0) CheckEventAvailable();
    co_await Seconds(1);
  }
}

void BaseDynamicEvent::SetHasShownNotify(bool shown) {
  if (Record().hasShownNotify == shown) return;
  OwnRecord().hasShownNotify = shown;
  OnNotifyShowStatusChanged(EventType(), shown);
  SetDataChanged();
}

// An available event gives 1 while unseen and 0 once seen; one that isn't available gives 0 or -1.
int BaseDynamicEvent::GetPopupPriority() const { return int(IsAvailable()) - int(HasShownNotify()); }

// ---- Levels from which the event is open

// MaxLevelPlayed is an index, which counts from 0.
bool BaseDynamicEvent::HasReached(int unlockLevel) { return GameData::I->MaxLevelPlayed() >= unlockLevel - 1; }

int BaseDynamicEvent::UnlockLevel() const { return EventRemoteConfigManager::I->GateOf(EventType()).unlock; }

int BaseDynamicEvent::SentLevel() const { return EventRemoteConfigManager::I->GetEventUnlockLevel(EventType()); }

bool BaseDynamicEvent::CheckUnlockCondition() const { return IsOpenFrom(UnlockLevel()); }

bool BaseDynamicEvent::IsUnlocked() const { return IsOpenFrom(SentLevel()); }

// ---- Levels

bool BaseDynamicEvent::IsAvailableToCollect() const { return IsAvailable() && IsEventReady(true) && HasDataDLC(); }
bool BaseDynamicEvent::HasGathered() const { return LevelEventCollect::GetCollectAmount(EventType()) > 0; }

// ---- Pictures

std::vector<std::string> BaseDynamicEvent::Atlases() const { return DLCManager::I->AtlasesOf(EventType()); }
bool BaseDynamicEvent::IsShowInMain() const { return IsAvailable() && HasDataDLC(); }
bool BaseDynamicEvent::HasDataDLC() const { return DLCManager::I->IsDLCAtlasReady(EventType()); }

void BaseDynamicEvent::FetchPictures() {
  if (CanDownLoadDLCTextureNow()) DownloadContentDLC();
}

bool BaseDynamicEvent::CanDownLoadDLCTextureNow() const {
  // With SentLevel 20, a MaxLevelPlayed of 15 leaves 5 and is too early, while 16 leaves 4 and
  // lets the download begin if CheckDownloadDLCCondition agrees.
  const int missingLevels = SentLevel() - GameData::I->MaxLevelPlayed();
  return (HasTakenPart() || missingLevels < LEVEL_BEFORE_DOWN_DLC) && CheckDownloadDLCCondition();
}

void BaseDynamicEvent::DownloadContentDLC() {
  if (HasDataDLC() || !DLCManager::I->CheckHasAtlasInList(EventType())) return;
  // Availability hasn't changed, but IsShowInMain also needs the pictures, so listeners are told
  // to look again.
  const Action<> onSuccess = Do(this, [this] { OnAvailableChanged(EventType(), IsAvailable()); });
  const Action<> tryAgain = Do(this, [this] { FetchPictures(); });
  const Action<> onFailed = Do(this, [=, this] { DLCManager::I->TryAgainLater(NameOf(EventType()), tryAgain); });
  DLCManager::I->DownloadAtlas(EventType(), onSuccess, onFailed, {});
}

// ---- Time

int64_t BaseDynamicEvent::GetPassedTime() const { return EventInfo ? EventInfo->Now() - EventInfo->FromDate() : 0; }
// Without a line the answer is 0, not negative, so callers that test for less than 0 don't take
// the event for over.
int64_t BaseDynamicEvent::GetRemainTime() const { return EventInfo ? EventInfo->SecondsUntil(EventInfo->ToDate()) : 0; }

void BaseDynamicEvent::ShowTimeOn(TimeBoardItem& board) const {
  constexpr int64_t LONGEST_SHOWN = 1000 * DateTime::SECONDS_PER_DAY;  // An event that lasts longer has no end for the player.
  const int64_t remainingSeconds = GetRemainTime();
  const bool hasEnd = remainingSeconds < LONGEST_SHOWN;
  board.SetActive(hasEnd);
  if (!hasEnd) return;
  const bool isCountingDown = remainingSeconds > 0 && !IsTakenOff();
  if (!isCountingDown) return board.SetFinished();
  board.SetTimeOnline(TimeOnline::Now() + remainingSeconds, Action<>(&board, &TimeBoardItem::SetFinished));
}

void BaseDynamicEvent::StartCountDownTimer() {
  crCountDays.Stop();
  crCountDays = StartRoutine(CRCountDays());
}

Routine BaseDynamicEvent::CRCountDays() {
  auto nextMidnight = [] { return TimeOnline::DateTimeZoneNow().Date().AddDays(1); };
  DateTime dayEnd = nextMidnight();
  while (IsAvailable()) {
    if (TimeOnline::DateTimeZoneNow() >= dayEnd) {
      // Counted from now, not from the old dayEnd: if the game slept through two midnights,
      // onDayEnd runs once, not twice.
      dayEnd = nextMidnight();
      onDayEnd();
    }
    co_await Seconds(1);
  }
}

// ---- Progress

std::string BaseDynamicEvent::GetEventProgressPercent() const { return PercentText(ProgressType(), GetEventProgress()); }

void BaseDynamicEvent::TrackProgressionUpdate() {
  if (!CurrentEventId().empty()) {
    OwnRecord().Track(CurrentEventId(), GetEventProgressPercent());
    SetDataChanged();
  }
  if (OwnRecord().TrackProgressionUpdate(ProgressType())) SetDataChanged();
}
