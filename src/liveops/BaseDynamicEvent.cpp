#include "liveops/BaseDynamicEvent.h"

#include <numeric>

#include "config/AddRewards.h"
#include "downloads/DLCManager.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/balls/BallStyle.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "liveops/EventRemoteConfigManager.h"
#include "liveops/EventTracking.h"
#include "liveops/FormerWindows.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/OwedPrizes.h"
#include "liveops/eDynamicEventType.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/PackOffer.h"
#include "shop/store/PackSale.h"

FIELDS_OF(BaseDynamicEvent)

BaseDynamicEvent* BaseDynamicEvent::Find(eDynamicEventType type) { return DynamicEventManager::GetBaseEvent(type); }

void BaseDynamicEvent::RegisterAs(const char* saveName) { SaveGameManager::I->RegisterMandatoryData(saveName, this); }

void BaseDynamicEvent::ReadTable(const std::string& eventId, const std::string& key, const ValueType& list, void* rows) const {
  DynamicEventConfigHandler::I->GetConfig(EventType(), DynamicEventInfo::IdTimeModeToNormalId(eventId), key, list, rows);
}

// ---- The steps

// Its description is kept, also by the next start without a network: `lastupdate` says in it since when the event is paused.
void BaseDynamicEvent::TakeOff() {
  EventInfo->status.clear();
  EventInfo->lastupdate = TimeOnline::Now();
}

void BaseDynamicEvent::ApplyEventInfo(const DynamicEventInfo& eventInfo, bool fromSave) {
  if (IsTakenOff() && !fromSave) GoOnAfter(std::max<int64_t>(0, TimeOnline::Now() - EventInfo->lastupdate));
  EventInfo = eventInfo;
  EventInfo->SetTimeModeInfo();
  eventStatus = eEventStatus::New;
  isAvailable = false;  // judged anew in a moment, so nobody is told yet
  isNewToAll = true;
  IsLoadFromSave = fromSave;
  untilOver = std::make_unique<Tracked>();
  ListenUntilOver(GameData::OnMaxLevelChanged, &BaseDynamicEvent::CheckEventAvailable);
  RegisterCallback();
}

// What ends a claim meanwhile is owed by the last window.
static bool isSettling = false;

// Another line of the calendar has taken its days.
static bool IsReplaced(eDynamicEventType type, const std::string& window, const DynamicEventInfo& next) {
  std::string line = DynamicEventInfo::IdTimeModeToNormalId(window);
  std::optional<DynamicEventInfo> last = DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(type, line);
  return line != next.id && last && last->FromDate() <= next.ToDate() && next.FromDate() <= last->ToDate();
}

void BaseDynamicEvent::ChangeWindow() {
  const std::string current = CurrentEventId(), last = Window();
  std::string segment = EventInfo->SetCurrentInfo("");
  if (!last.empty()) OwnRecord().Track(last, GetEventProgressPercent());
  int joined = Record().numJoinEvent;
  std::vector<BaseDynamicEventTrackData> tracks = Record().trackList;
  std::string former = current.empty() ? "" : FormerWindows::TakeBack(EventType(), EventInfo->IdTimeMode());
  IsNewEvent = former.empty();
  bool goesOn = IsNewEvent && GoesOnInNextWindow(), wasOver = CheckEndCondition();
  isSettling = true;
  PayOwed(last);
  isSettling = false;
  // Where that has paid his place, nothing is left to go on with: should a line that was replaced come back, it begins from zero. After a
  // clock that was wrong it would be paid again and again.
  bool isPlacePaid = ProgressType() == EVENT_PROGRESSION_TYPE::Leaderboard && !wasOver && CheckEndCondition() &&
                     IsReplaced(EventType(), last, *EventInfo);
  if (!goesOn) {
    if (!current.empty() && !isPlacePaid) FormerWindows::Keep(EventType(), current, GetData());
    HandleResetSaveData(former);
    LevelEventCollect::CollectInfo.Remove(EventType());  // what a level has gathered was the last one's
  }
  if (IsNewEvent) {
    OwnRecord().SetInfo(*EventInfo, last, segment, joined, std::move(tracks));
  } else {
    OwnRecord().numJoinEvent = joined;
    OwnRecord().trackList = std::move(tracks);
  }
  OwnRecord().TrackProgressionUpdate(ProgressType());
  SetDataChanged();
}

void BaseDynamicEvent::HandleIfNewEvent() {
  const std::string& current = CurrentEventId();
  bool goesOn = DynamicLiveOpsManager::IsLiveOpsEvent(EventType()) && !CheckEndCondition();
  IsNewEvent = current.empty() || (!goesOn && EventInfo->IdTimeMode() != current);
  if (IsNewEvent) ChangeWindow();
  if (!IsNewEvent) EventInfo->SetCurrentInfo(Record().segmentName);
  if (!IsNewEvent && !IsLoadFromSave) {  // its line may have been edited
    OwnRecord().useTimeZone = EventInfo->UseTimeZone();
    OwnRecord().endTimePlay = EventInfo->ToDate();
  }
  if (!EventInfo->CurInfo) SetEventStatus(eEventStatus::Error);
}

// Settings that it does not know are for other versions of the game; those that are not sent keep their value.
bool BaseDynamicEvent::TakeSettings() {
  if (eventStatus == eEventStatus::Error) return false;
  if (EventType() == eDynamicEventType::RemoteConfig) return true;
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
  SetEventStatus(eEventStatus::Running);
  if (HandleConfig()) {
    CheckAvailable();
    OnRunning();
  } else {
    SetEventStatus(eEventStatus::Error);
  }
  SetDataChanged();
  if (CanDownLoadDLCTextureNow()) DownloadContentDLC();  // its settings may have named another theme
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
  if (eventStatus == eEventStatus::New) DynamicEventManager::I->ReHandleEvent(this);
  if (eventStatus != eEventStatus::Running) return;
  bool isOver = isAvailable && GetRemainTime() < 0;
  if (isOver) EventInfo->SetTimeModeInfo();  // without a network, one that comes again goes on as it is
  CheckAvailable();
  if (isOver && isAvailable) OnAvailableChanged(EventType(), IsAvailable());
}

// ---- Status

void BaseDynamicEvent::SetEventStatus(eEventStatus status) {
  if (status == eEventStatus::Error && eventStatus != status)
    Log::Warning(NameOf(EventType()) + " can't run: a setting or a table of " + (EventInfo ? EventInfo->id : "it") +
                 " is missing, empty or broken");
  eventStatus = status;
  if (status != eEventStatus::Stopped && status != eEventStatus::Closed && status != eEventStatus::Error) return;
  UnRegisterCallback();
  SetIsAvailable(false);
}

bool BaseDynamicEvent::IsEventReady(bool needToCheckInternet) const {
  return (!needToCheckInternet || DeviceInfo::Online()) && eventStatus == eEventStatus::Running;
}

bool BaseDynamicEvent::HasEnded() const {
  return EventInfo && !IsAvailable() && (IsTakenOff() || (TimeOnline::IsServerTimeReady() && GetRemainTime() < 0));
}

void BaseDynamicEvent::SetIsAvailable(bool available) {
  isAvailable = available;
  if (wasTold == IsAvailable() && !isNewToAll) return;
  wasTold = IsAvailable();
  isNewToAll = false;
  OnAvailableChanged(EventType(), wasTold);
  if (!available && CheckEndCondition()) DynamicLiveOpsManager::I->OnLiveOpsEventEnded(EventType(), CurrentEventId());
}

void BaseDynamicEvent::CheckAvailable() {
  bool available = IsOn() && !CheckEndCondition();
  if (available && !isAvailable) PrepareAvailable();
  bool goesOn = wasTold && !isNewToAll;
  SetIsAvailable(available);
  if (goesOn || !IsAvailable()) return;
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

int BaseDynamicEvent::GetPopupPriority() const { return int(IsAvailable()) - int(HasShownNotify()); }

// ---- Gates

bool BaseDynamicEvent::HasReached(int unlockLevel) { return GameData::I->MaxLevelPlayed() >= unlockLevel - 1; }

int BaseDynamicEvent::UnlockLevel() const { return EventRemoteConfigManager::I->GateOf(EventType()).unlock; }

int BaseDynamicEvent::SentLevel() const { return EventRemoteConfigManager::I->GetEventUnlockLevel(EventType()); }

bool BaseDynamicEvent::CheckUnlockCondition() const { return IsOpenFrom(UnlockLevel()); }

bool BaseDynamicEvent::IsUnlocked() const { return IsOpenFrom(SentLevel()); }

// ---- Levels

bool BaseDynamicEvent::IsAvailableToCollect() const { return IsAvailable() && IsEventReady(true) && HasDataDLC(); }
BallStyle BaseDynamicEvent::GatheredBall() const { return BallStyle::None; }
bool BaseDynamicEvent::HasGathered() const { return LevelEventCollect::GetCollectAmount(EventType()) > 0; }
LevelStake BaseDynamicEvent::GetLevelStake(bool) const { return {}; }

// ---- Claims and packs

GivenRewards BaseDynamicEvent::EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                        eTEarnLocation reason) {
  GivenRewards given = GivenRewards::Give(rewards, locationType, reason);
  if (isSettling && locationType != eTLocationType::offer && OwedPrizes::I) OwedPrizes::I->Add(EventType(), given);
  SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();
  if (isSettling) return given;  // its next window is just being begun: everybody is told when that is whole
  if (eventStatus == eEventStatus::Running) CheckAvailable();
  OnAvailableChanged(EventType(), IsAvailable());
  return given;
}

GivenRewards BaseDynamicEvent::EndClaim(const std::vector<PrimitiveRewardInfo>& rewards) {
  return EndClaim(rewards, eTLocationType::Event, ReasonOf(EventType()));
}

GivenRewards BaseDynamicEvent::EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                        eTEarnLocation reason, const std::function<void()>& mark) {
  if (!PrimitiveRewardInfo::GiveAnything(rewards)) return {};
  mark();
  return EndClaim(rewards, locationType, reason);
}

GivenRewards BaseDynamicEvent::EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, const std::function<void()>& mark) {
  return EndClaim(rewards, eTLocationType::Event, ReasonOf(EventType()), mark);
}

void BaseDynamicEvent::GiveLate(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                eTEarnLocation reason) {
  std::vector<PrimitiveRewardInfo> all;
  AddRewards(all, rewards);
  if (all.empty()) return;
  GivenRewards given = EndClaim(all, locationType, reason);
  if (OwedPrizes::I) OwedPrizes::I->Add(EventType(), given);
}

std::optional<PackOffer> BaseDynamicEvent::OfferInShop(const std::string&) const { return {}; }

void BaseDynamicEvent::GrantPack(const PackSale& sale, const std::string& eventId) {
  sale.Claim();
  if (eventId != CurrentEventId()) return;
  OnPackBought(sale);
  SetDataChanged();
  CheckAvailable();
}

int BaseDynamicEvent::VideosFor(const std::string& content) {
  const int* watched = AdsOf(content);
  return watched ? *watched : 0;
}

bool BaseDynamicEvent::CountVideoFor(const std::string& content, int price) {
  int* watched = AdsOf(content);
  if (!watched) return false;
  SetDataChanged();
  return CountVideo(*watched, price);
}

// ---- Pictures

std::vector<std::string> BaseDynamicEvent::Atlases() const { return DLCManager::I->AtlasesOf(EventType()); }
bool BaseDynamicEvent::IsShowInMain() const { return IsAvailable() && HasDataDLC(); }
bool BaseDynamicEvent::HasDataDLC() const { return DLCManager::I->IsDLCAtlasReady(EventType()); }

bool BaseDynamicEvent::CanDownLoadDLCTextureNow() const {
  int missing = SentLevel() - GameData::I->MaxLevelPlayed();
  return (HasTakenPart() || missing < LEVEL_BEFORE_DOWN_DLC) && CheckDownloadDLCCondition();
}

void BaseDynamicEvent::DownloadContentDLC() {
  if (HasDataDLC() || !DLCManager::I->CheckHasAtlasInList(EventType())) return;
  DLCManager::I->DownloadAtlas(EventType(), Do(this, [this] { OnAvailableChanged(EventType(), IsAvailable()); }), {}, {});
}

// ---- Time

int64_t BaseDynamicEvent::GetPassedTime() const { return EventInfo ? EventInfo->Now() - EventInfo->FromDate() : 0; }
int64_t BaseDynamicEvent::GetRemainTime() const { return EventInfo ? EventInfo->SecondsUntil(EventInfo->ToDate()) : 0; }

void BaseDynamicEvent::ShowTimeOn(TimeBoardItem& board) const {
  constexpr int64_t FOR_EVER = 1000 * 86400;
  int64_t left = GetRemainTime();
  board.SetActive(left < FOR_EVER);
  if (left >= FOR_EVER) return;
  if (left > 0 && !IsTakenOff())
    board.SetTimeOnline(TimeOnline::Now() + left, false, Action<>(&board, &TimeBoardItem::SetFinished));
  else board.SetFinished();
}

void BaseDynamicEvent::StartCountDownTimer() {
  crCountDays.Stop();
  crCountDays = StartRoutine(CRCountDays());
}

Routine BaseDynamicEvent::CRCountDays() {
  DateTime nextDayStartTime = TimeOnline::DateTimeZoneNow().Date().AddDays(1);
  while (IsAvailable()) {
    if (TimeOnline::DateTimeZoneNow() >= nextDayStartTime) {
      nextDayStartTime = TimeOnline::DateTimeZoneNow().Date().AddDays(1);
      onDayEnd();
    }
    co_await Seconds(1);
  }
}

// ---- Progress

std::string BaseDynamicEvent::GetEventProgressPercent() const {
  std::vector<int> percents;
  for (float part : GetEventProgress()) percents.push_back(int(part * 100));
  if (percents.empty()) return {};
  switch (ProgressType()) {
    case EVENT_PROGRESSION_TYPE::None: return {};
    case EVENT_PROGRESSION_TYPE::Milestone:
    case EVENT_PROGRESSION_TYPE::Leaderboard: return std::to_string(percents[0]);
    case EVENT_PROGRESSION_TYPE::Combo: return percents.size() < 2 ? "" : Text::Format("{0};{1}", percents[0], percents[1]);
    case EVENT_PROGRESSION_TYPE::Round:
    case EVENT_PROGRESSION_TYPE::Round1VS1: break;
  }
  int count = int(percents.size());
  return Text::Format("{0};{1}", count, std::accumulate(percents.begin(), percents.end(), 0) / count);
}

void BaseDynamicEvent::TrackProgressionUpdate() {
  if (!CurrentEventId().empty()) {
    OwnRecord().Track(CurrentEventId(), GetEventProgressPercent());
    SetDataChanged();
  }
  if (OwnRecord().TrackProgressionUpdate(ProgressType())) SetDataChanged();
}
