#include "liveops/DynamicLiveOpsManager.h"

#include "engine/core/DateTime.h"
#include "liveops/BaseLiveOpsEvent.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/LiveOpsAPIsImpl.h"
#include "liveops/eDynamicEventType.h"
#include "online/api/OnlineManager.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "services/ads/AdsManager.h"

static constexpr int64_t DAY = 86400;

// Where each kind of offer may be triggered.
static const Map<eDynamicEventType, std::string> sTriggerLocation = {{eDynamicEventType::HardLevel, "enterPopup/PrePlayPopup"},
                                                                     {eDynamicEventType::RemoveAds, "enterMainMenu"},
                                                                     {eDynamicEventType::OfferTravelDeal, "enterMainMenu"}};

bool DynamicLiveOpsManager::IsLiveOpsEvent(eDynamicEventType type) { return sTriggerLocation.Contains(type); }

static BaseLiveOpsEvent* ManagerOf(eDynamicEventType type) { return dynamic_cast<BaseLiveOpsEvent*>(BaseDynamicEvent::Find(type)); }

// ---- What the server says

// False when a date or number can't be read: then all stays as it was.
bool DynamicLiveOpsManager::SetRules(const std::vector<GOfferSettings>& settings) {
  return Guarded("the rules of offers", [&] {
    std::vector<LiveOpsEventData> rules;
    for (const GOfferSettings& setting : settings)
      if (std::optional<LiveOpsEventData> rule = LiveOpsEventData::FromSettings(setting)) rules.push_back(*rule);
    liveopsEventList = std::move(rules);
  });
}

// New rules have come, or those of the last run. Where they can't be read, the last ones that could stay in force, over all
// starts.
void DynamicLiveOpsManager::OnRulesUpdated(eDynamicLiveOpsType type, bool onlineData) {
  std::string& known = Data.liveopsEventData.table;
  if (SetRules(LiveOpsAPIsImpl::I->GetOfferSettings())) {
    knowsRules = LiveOpsAPIsImpl::I->HasOfferSettings();
    if (knowsRules) known = LiveOpsAPIsImpl::I->OfferTable();
    SetDataChanged();
  } else if (!knowsRules && !known.empty()) {
    knowsRules = SetRules(GOfferSettings::ReadTable(known));
  }
  if (!onlineData && !knowsEvents) TryLoadSaveEvent();
  UpdateLiveOpsEvents();
}

void DynamicLiveOpsManager::OnAllEventDownloaded(const std::vector<DynamicEventInfo>& eventList) {
  dynamicEventList = eventList;
  knowsEvents = true;
  for (const auto& [type, location] : sTriggerLocation) ForgetOthers(type, eventList);
  UpdateLiveOpsEvents();
}

// What the server has taken off isn't sold at the next start without a network either.
void DynamicLiveOpsManager::ForgetOthers(eDynamicEventType type, const std::vector<DynamicEventInfo>& eventList) {
  std::vector<DynamicEventInfo> gone;
  for (const ConfigStatusData& status : DynamicEventConfigHandler::I->LoadListConfigStatus(type))
    if (status.info.IsStatusActive() && !std::ranges::count(eventList, status.eventId, &DynamicEventInfo::id))
      gone.push_back(status.info);
  for (DynamicEventInfo& info : gone) {
    info.status.clear();
    DynamicEventConfigHandler::I->Remember(type, info);
  }
}

// Without a network: events whose tables are all on this device.
void DynamicLiveOpsManager::TryLoadSaveEvent() {
  for (const auto& [type, location] : sTriggerLocation) {
    const BaseLiveOpsEvent* event = ManagerOf(type);
    if (!event) continue;
    for (const ConfigStatusData& status : DynamicEventConfigHandler::I->LoadListConfigStatus(type)) {
      DynamicEventInfo info = status.info;
      info.SetCurrentInfo("");
      bool complete = info.CurInfo && info.IsStatusActive() &&
                      std::all_of(info.CurInfo->keys.begin(), info.CurInfo->keys.end(), [&](const DynamicEventKeyValue& pair) {
        const DownloadEventConfig* file = status.Find(pair.key);
        return !event->KeyUrlDict.Contains(pair.key) || (file && file->Status == eEventDownloadStatus::Successed);
      });
      if (complete) dynamicEventList.push_back(info);
    }
  }
  knowsEvents = !dynamicEventList.empty();
}

void DynamicLiveOpsManager::OnNewDay() {
  listEventTriggeredInToday.clear();
  UpdateLiveOpsEvents();
}

const LiveOpsEventData* DynamicLiveOpsManager::FindRule(int eventId) const {
  for (const LiveOpsEventData& rule : liveopsEventList)
    if (rule.eventId == eventId) return &rule;
  return nullptr;
}

const DynamicEventInfo* DynamicLiveOpsManager::FindTables(const std::string& eventName) const {
  for (const DynamicEventInfo& info : dynamicEventList)
    if (info.id == eventName) return &info;
  return nullptr;
}

// ---- Runs

// A run from the future began while the device's clock was ahead. It is over, or none would come until then; the next one
// may come tomorrow. Only weekends are set up days before.
static void CheckClock(EventSave& save) {
  int64_t latest = TimeOnline::WallClock() + (save.isNew ? 7 * DAY : 0);
  if (!TimeOnline::IsServerTimeReady() || save.startTime <= latest) return;
  save.endDay = std::min(save.endDay, int(TimeOnline::DateTimeZoneNow().DayNumber()));
  save.startTime = save.eventLink = 0;
  save.isEnd = true;
}

void DynamicLiveOpsManager::UpdateLiveOpsEvents() {
  if (!knowsEvents || !knowsRules || isUpdating) return;
  isUpdating = true;  // what events report meanwhile is seen by the next update
  Guarded("the offers by rules", [this] {
    Map<eDynamicEventType, RulesInPlay> inPlay = FindRulesInPlay();
    auto& saves = Data.liveopsEventData.activeEventDict;
    for (const auto& [type, rules] : inPlay)
      if (!saves.Contains(type)) saves[type].isEnd = true;
    for (auto& [type, save] : saves) {
      RulesInPlay rules = inPlay.Get(type);
      CheckClock(save);
      if (!save.isEnd) CheckRun(save, rules);
      if (save.isEnd) StartRun(type, save, rules);
      if (save.isEnd) Close(type);
      else HandOver(type, save);
    }
    SetDataChanged();
  });
  isUpdating = false;
}

// Bought, and never to come again.
bool DynamicLiveOpsManager::IsUsedUp(const LiveOpsEventData& rule) const {
  const std::vector<std::string>& onetimeList = Data.liveopsEventData.onetimeList;
  return !rule.onetimeId.empty() && std::count(onetimeList.begin(), onetimeList.end(), rule.onetimeId);
}

Map<eDynamicEventType, RulesInPlay> DynamicLiveOpsManager::FindRulesInPlay() const {
  eUserPaySegment paySegment = UserSegment::Payment();
  eUserActivitySegment activitySegment = UserSegment::Activity();
  int64_t now = TimeOnline::WallClock();
  Map<eDynamicEventType, RulesInPlay> inPlay;
  for (const LiveOpsEventData& rule : liveopsEventList) {
    if (!IsLiveOpsEvent(rule.eventType) || now >= rule.endDate || !rule.CanValidateSegment(paySegment, activitySegment)) continue;
    // One that is used up makes room for later ones, unless it still runs or its chain goes on.
    const EventSave* save = Data.liveopsEventData.activeEventDict.Find(rule.eventType);
    bool runs = save && !save->isEnd && (save->eventId == rule.eventId || save->eventLink == rule.eventId);
    if (IsUsedUp(rule) && !runs && rule.nextEvent == 0) continue;
    inPlay[rule.eventType].Add(rule, FindTables(rule.eventName) != nullptr);
  }
  return inPlay;
}

// Its time may be over, or its rules gone. When none of its kind is in play now, the next one will be on when they are
// back.
void DynamicLiveOpsManager::CheckRun(EventSave& save, const RulesInPlay& rules) {
  const LiveOpsEventData* content = rules.Find(save.eventLink);
  bool goesOn = rules.Find(save.eventId) && content && FindTables(content->eventName);
  if (goesOn && TimeOnline::WallClock() <= save.endTime) return;
  if (!rules.IsEmpty() && !rules.Find(save.eventId)) save.eventId = 0;
  save.eventLink = 0;
  save.isEnd = true;
}

namespace {
struct Window {
  int64_t start, end;
};
// On the player's clock: weekends from Saturday on, others from today's midnight.
Window WindowOf(const LiveOpsEventData& rule) {
  DateTime today = TimeOnline::DateTimeZoneNow().Date();
  int64_t start = today.Seconds();
  switch (rule.timeMode) {
    case LiveOpsEventData::eTimeMode::None: return {start, rule.endDate};
    case LiveOpsEventData::eTimeMode::Daily: return {start, start + rule.timeValue * DAY - 1};
    case LiveOpsEventData::eTimeMode::Weekend: break;
  }
  if (today.Weekday() == 0) return {start, start + DAY - 1};
  int64_t saturday = start + (6 - today.Weekday()) * DAY;
  return {saturday, saturday + 2 * DAY - 1};
}
}  // namespace

void DynamicLiveOpsManager::StartRun(eDynamicEventType type, EventSave& save, const RulesInPlay& rules) {
  const LiveOpsEventData* rule = rules.After(save.eventId);
  if (!rule) return;

  if (IsUsedUp(*rule)) return;
  if (type == eDynamicEventType::RemoveAds && AdsManager::I->IsAdsRemoved()) return;
  if (rule->reqNewDay && save.endDay >= int(TimeOnline::DateTimeZoneNow().DayNumber())) return;
  if (rule->reqNewLevel && save.endLevel >= GameData::I->MaxLevelPlayed()) return;
  if (!rule->CanStartByCondition(GameData::I->DayPlayed())) return;

  Window window = WindowOf(*rule);
  int64_t now = TimeOnline::WallClock();
  if (rule->duration > 0 && window.end - now > EventShowMinDuration && now + rule->duration > window.end) return;
  const LiveOpsEventData* content = rule->isLinkEvent ? rules.Find(rule->GetLinkEvent()) : rule;
  if (!content || IsUsedUp(*content)) return;

  int endLevel = save.endLevel, endDay = save.endDay;
  save = {};
  save.endLevel = endLevel;
  save.endDay = endDay;
  save.eventId = rule->eventId;
  save.eventLink = content->eventId;
  save.startTime = window.start;
  save.endTime = window.end;
  save.eventName = content->eventName + DateTime(window.start * DateTime::SECOND).Format("yyyy-MM-dd");
}

// Nothing more is sold by a run that is over, and none has followed it.
void DynamicLiveOpsManager::Close(eDynamicEventType type) {
  BaseLiveOpsEvent* event = ManagerOf(type);
  if (event && event->EventStatus() == eEventStatus::Running) event->SetEventStatus(eEventStatus::Closed);
}

// Its manager leads it from here on, as any event.
void DynamicLiveOpsManager::HandOver(eDynamicEventType type, EventSave& save) {
  const LiveOpsEventData* rule = FindRule(save.eventLink);
  const DynamicEventInfo* tables = rule ? FindTables(rule->eventName) : nullptr;
  BaseLiveOpsEvent* event = ManagerOf(type);
  if (!tables || !event) return;
  event->LiveOpsDuration = save.canTrigger ? rule->duration : 0;
  DynamicEventManager::EventInfoData run{type, *tables, save.isNew};  // one that goes on has tables to lose
  run.eventInfo->ForceIdTimeMode = save.eventName;
  if (save.isNew) {
    if (!tables->IsEventActive() || TimeOnline::WallClock() < save.startTime) return;
    event->BeginAnew();
    DynamicEventManager::I->HandleEvent(run);
    save.isNew = false;
    save.endDay = int(DateTime(save.endTime * DateTime::SECOND).DayNumber());
  } else if (event->EventStatus() == eEventStatus::Unknown || event->EventStatus() == eEventStatus::Error ||
             event->EventInfo->id != tables->id || event->EventInfo->ver != tables->ver) {
    DynamicEventManager::I->HandleEvent(run);  // the game was started again, or there are newer tables
  }
  if (save.canTrigger) event->OnEventTriggered();
}

// ---- Triggers

std::vector<LiveOpsEventData> DynamicLiveOpsManager::CanTrigger(const std::string& location, int levelIndex) {
  UpdateLiveOpsEvents();
  std::vector<LiveOpsEventData> triggered;
  int newest = GameData::I->MaxLevelPlayed(), days = GameData::I->DayPlayed();
  bool inTeam = !OnlineManager::I->Data.CacheTeamid.empty();
  for (const auto& [type, place] : sTriggerLocation) {
    EventSave* save = place == location ? Data.liveopsEventData.activeEventDict.Find(type) : nullptr;
    const LiveOpsEventData* rule = save ? FindRule(save->eventLink) : nullptr;
    BaseLiveOpsEvent* event = ManagerOf(type);
    if (!rule || !event || save->isBought || save->isEnd || save->isNew || !event->IsEventReady(false)) continue;
    if (!rule->persistent && std::count(listEventTriggeredInToday.begin(), listEventTriggeredInToday.end(), rule->eventId))
      continue;
    if (!save->canTrigger) {
      if (!rule->CanTriggerByCondition(levelIndex < 0 ? newest : levelIndex, newest + 1, inTeam, GameData::I->Coin(), days))
        continue;
      if (!rule->TryActiveBySegment(UserSegment::Payment(), UserSegment::Activity())) continue;
      if (!event->BeginsWithPopup()) Begin(type);
    }
    triggered.push_back(*rule);
  }
  std::stable_sort(triggered.begin(), triggered.end(),
                   [](const LiveOpsEventData& a, const LiveOpsEventData& b) { return a.displayOrder < b.displayOrder; });
  return triggered;
}

void DynamicLiveOpsManager::Begin(eDynamicEventType type) {
  EventSave* save = Data.liveopsEventData.activeEventDict.Find(type);
  const LiveOpsEventData* rule = save ? FindRule(save->eventLink) : nullptr;
  BaseLiveOpsEvent* event = ManagerOf(type);
  if (!rule || !event) return;
  save->canTrigger = true;
  event->LiveOpsDuration = rule->duration;
  event->OnEventTriggered();
  SetDataChanged();
}

void DynamicLiveOpsManager::OnLiveOpsEventEnded(eDynamicEventType type, const std::string& eventName) {
  EventSave* save = Data.liveopsEventData.activeEventDict.Find(type);
  if (!save || save->isEnd) return;
  save->endLevel = GameData::I->MaxLevelPlayed();
  save->isEnd = true;
  SetDataChanged();
  UpdateLiveOpsEvents();
}

void DynamicLiveOpsManager::OnLiveOpsEventPurchase(eDynamicEventType type, const std::string& eventName) {
  EventSave* save = Data.liveopsEventData.activeEventDict.Find(type);
  if (!save || save->isEnd) return;
  save->isBought = true;
  SetDataChanged();
  const LiveOpsEventData *rule = FindRule(save->eventLink), *drawnBy = FindRule(save->eventId);
  for (const LiveOpsEventData* bought : {rule, drawnBy})
    if (bought && !bought->onetimeId.empty() && !IsUsedUp(*bought)) Data.liveopsEventData.onetimeList.push_back(bought->onetimeId);
  if (!rule || rule->iapEnd) OnLiveOpsEventEnded(type, eventName);
}

void DynamicLiveOpsManager::OnLiveOpsEventShowStartup(eDynamicEventType type) {
  if (const EventSave* save = Data.liveopsEventData.activeEventDict.Find(type))
    listEventTriggeredInToday.push_back(save->eventLink);
}
