// DynamicLiveOpsManager.Offers.cpp: offers by rules. See the head of DynamicLiveOpsManager.h for their steps.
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

// The kinds of offers that come by rules, with the place where each may be triggered.
static const Map<eDynamicEventType, std::string> sTriggerLocation = {{eDynamicEventType::HardLevel, "enterPopup/PrePlayPopup"},
                                                                     {eDynamicEventType::RemoveAds, "enterMainMenu"},
                                                                     {eDynamicEventType::OfferTravelDeal, "enterMainMenu"}};

bool DynamicLiveOpsManager::IsLiveOpsEvent(eDynamicEventType type) { return sTriggerLocation.Contains(type); }

static BaseLiveOpsEvent* ManagerOf(eDynamicEventType type) { return dynamic_cast<BaseLiveOpsEvent*>(BaseDynamicEvent::Find(type)); }

// ---- The rules, and the lines of the calendar that hold the tables

// False if a date or number can't be read. Then the last rules stay.
bool DynamicLiveOpsManager::SetRules(const std::vector<GOfferSettings>& settings) {
  return Guarded("the rules of offers", [&] {
    std::vector<LiveOpsEventData> rules;
    for (const GOfferSettings& setting : settings)
      if (std::optional<LiveOpsEventData> rule = LiveOpsEventData::FromSettings(setting)) rules.push_back(*rule);
    liveopsEventList = std::move(rules);
  });
}

// Rules have arrived from the server, or from the last run of the game. If they can't be read, the last good ones hold,
// which are saved for that.
void DynamicLiveOpsManager::OnRulesUpdated(eDynamicLiveOpsType type, bool onlineData) {
  std::string& lastGoodTable = Data.liveopsEventData.table;
  if (SetRules(LiveOpsAPIsImpl::I->GetOfferSettings())) {
    knowsRules = LiveOpsAPIsImpl::I->HasOfferSettings();
    if (knowsRules) lastGoodTable = LiveOpsAPIsImpl::I->OfferTable();
    SetDataChanged();
  } else if (!knowsRules && !lastGoodTable.empty()) {
    knowsRules = SetRules(GOfferSettings::ReadTable(lastGoodTable));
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

// Lines that are missing in the calendar are saved as inactive, so that the next start without a network doesn't sell by
// them.
void DynamicLiveOpsManager::ForgetOthers(eDynamicEventType type, const std::vector<DynamicEventInfo>& eventList) {
  std::vector<DynamicEventInfo> missing;
  for (const ConfigStatusData& saved : DynamicEventConfigHandler::I->LoadListConfigStatus(type)) {
    const bool isListed = std::ranges::count(eventList, saved.eventId, &DynamicEventInfo::id) > 0;
    if (saved.info.IsStatusActive() && !isListed) missing.push_back(saved.info);
  }
  for (DynamicEventInfo& info : missing) {
    info.status.clear();
    DynamicEventConfigHandler::I->Remember(type, info);
  }
}

static bool HasAllTables(const ConfigStatusData& saved, const DynamicEventKeys& settings, const BaseDynamicEvent& event) {
  return std::ranges::all_of(settings.keys, [&](const DynamicEventKeyValue& setting) {
    const bool isTable = event.KeyUrlDict.Contains(setting.key);
    const DownloadEventConfig* file = saved.Find(setting.key);
    return !isTable || (file && file->Status == eEventDownloadStatus::Successed);
  });
}

// Without a network, the lines of the last run count if all their tables are on this device.
void DynamicLiveOpsManager::TryLoadSaveEvent() {
  for (const auto& [type, location] : sTriggerLocation) {
    const BaseLiveOpsEvent* event = ManagerOf(type);
    if (!event) continue;
    for (const ConfigStatusData& saved : DynamicEventConfigHandler::I->LoadListConfigStatus(type)) {
      DynamicEventInfo info = saved.info;
      info.SetCurrentInfo("");
      const bool isComplete = info.CurInfo && info.IsStatusActive() && HasAllTables(saved, *info.CurInfo, *event);
      if (isComplete) dynamicEventList.push_back(info);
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

// A run that begins in the future was started while the device's clock was ahead. It ends now, or no other could come until
// then. The next run may come tomorrow. Only offers for weekends are started days before they begin.
static void EndRunFromFuture(EventSave& save) {
  const int64_t latestStart = TimeOnline::WallClock() + (save.isNew ? 7 * DAY : 0);
  const bool isFromFuture = TimeOnline::IsServerTimeReady() && save.startTime > latestStart;
  if (!isFromFuture) return;
  save.endDay = std::min(save.endDay, int(TimeOnline::DateTimeZoneNow().DayNumber()));
  save.startTime = 0;
  save.eventLink = 0;
  save.isEnd = true;
}

void DynamicLiveOpsManager::UpdateLiveOpsEvents() {
  if (!knowsEvents || !knowsRules || isUpdating) return;
  isUpdating = true;  // Managers may report something while they are updated. The next update sees that.
  Guarded("the offers by rules", [this] {
    const Map<eDynamicEventType, RulesInPlay> inPlay = FindRulesInPlay();
    Map<eDynamicEventType, EventSave>& runs = Data.liveopsEventData.activeEventDict;
    for (const auto& [type, rules] : inPlay)
      if (!runs.Contains(type)) runs[type].isEnd = true;
    for (auto& [type, run] : runs) {
      const RulesInPlay rules = inPlay.Get(type);
      EndRunFromFuture(run);
      if (!run.isEnd) EndRunIfOver(run, rules);
      if (run.isEnd) TryStartRun(type, run, rules);
      if (run.isEnd) Close(type);
      else HandOver(type, run);
    }
    SetDataChanged();
  });
  isUpdating = false;
}

// True if the player has bought the offer, and the rule says that it comes only once.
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
    const bool isForPlayer = rule.CanValidateSegment(paySegment, activitySegment);
    if (!IsLiveOpsEvent(rule.eventType) || now >= rule.endDate || !isForPlayer) continue;
    // A rule that is used up makes room for later ones, unless it still runs or another rule follows it.
    const EventSave* run = Data.liveopsEventData.activeEventDict.Find(rule.eventType);
    const bool isRunning = run && !run->isEnd && (run->eventId == rule.eventId || run->eventLink == rule.eventId);
    if (IsUsedUp(rule) && !isRunning && rule.nextEvent == 0) continue;
    inPlay[rule.eventType].Add(rule, FindTables(rule.eventName) != nullptr);
  }
  return inPlay;
}

// Ends a run whose time is over, or whose rules are gone. If no rule of its kind is in play now, the run's id is kept, so
// that the next rule of the chain follows when the rules are back.
void DynamicLiveOpsManager::EndRunIfOver(EventSave& save, const RulesInPlay& rules) {
  const LiveOpsEventData* content = rules.Find(save.eventLink);
  const bool hasRules = rules.Find(save.eventId) && content && FindTables(content->eventName);
  if (hasRules && TimeOnline::WallClock() <= save.endTime) return;
  if (!rules.IsEmpty() && !rules.Find(save.eventId)) save.eventId = 0;
  save.eventLink = 0;
  save.isEnd = true;
}

namespace {
struct RunTime {
  int64_t start, end;
};

// When a run that is started today begins and ends, on the player's wall clock. Offers for weekends begin on Saturday, all
// others today.
RunTime RunTimeOf(const LiveOpsEventData& rule) {
  constexpr int SUNDAY = 0, SATURDAY = 6;
  const DateTime today = TimeOnline::DateTimeZoneNow().Date();
  const int64_t start = today.Seconds();
  switch (rule.timeMode) {
    case LiveOpsEventData::eTimeMode::None: return {start, rule.endDate};
    case LiveOpsEventData::eTimeMode::Daily: return {start, start + rule.timeValue * DAY - 1};
    case LiveOpsEventData::eTimeMode::Weekend: break;
  }
  if (today.Weekday() == SUNDAY) return {start, start + DAY - 1};
  const int64_t saturday = start + (SATURDAY - today.Weekday()) * DAY;
  return {saturday, saturday + 2 * DAY - 1};
}
}  // namespace

bool DynamicLiveOpsManager::CanStart(const LiveOpsEventData& rule, const EventSave& lastRun) const {
  if (IsUsedUp(rule)) return false;
  if (rule.eventType == eDynamicEventType::RemoveAds && AdsManager::I->IsAdsRemoved()) return false;
  if (rule.reqNewDay && lastRun.endDay >= int(TimeOnline::DateTimeZoneNow().DayNumber())) return false;
  if (rule.reqNewLevel && lastRun.endLevel >= GameData::I->MaxLevelPlayed()) return false;
  if (!rule.CanStartByCondition(GameData::I->DayPlayed())) return false;
  const RunTime time = RunTimeOf(rule);
  const int64_t now = TimeOnline::WallClock();
  const bool wouldBeCutShort = rule.duration > 0 && now + rule.duration > time.end;
  return !wouldBeCutShort || time.end - now <= EventShowMinDuration;
}

// Begins the run that follows the last one, if its rule allows it now. `save` holds the last run.
void DynamicLiveOpsManager::TryStartRun(eDynamicEventType type, EventSave& save, const RulesInPlay& rules) {
  const LiveOpsEventData* rule = rules.After(save.eventId);
  if (!rule || !CanStart(*rule, save)) return;
  const LiveOpsEventData* content = rule->isLinkEvent ? rules.Find(rule->DrawLinkEvent()) : rule;
  if (!content || IsUsedUp(*content)) return;

  const RunTime time = RunTimeOf(*rule);
  EventSave run;
  run.endLevel = save.endLevel;
  run.endDay = save.endDay;
  run.eventId = rule->eventId;
  run.eventLink = content->eventId;
  run.startTime = time.start;
  run.endTime = time.end;
  run.eventName = content->eventName + DateTime(time.start * DateTime::SECOND).Format("yyyy-MM-dd");
  save = run;
}

// The last run is over, and no other has followed it: its manager sells nothing more.
void DynamicLiveOpsManager::Close(eDynamicEventType type) {
  BaseLiveOpsEvent* event = ManagerOf(type);
  if (event && event->EventStatus() == eEventStatus::Running) event->SetEventStatus(eEventStatus::Closed);
}

// Gives the run to the offer's manager, which leads it from here on as any event.
void DynamicLiveOpsManager::HandOver(eDynamicEventType type, EventSave& save) {
  const LiveOpsEventData* rule = FindRule(save.eventLink);
  const DynamicEventInfo* line = rule ? FindTables(rule->eventName) : nullptr;
  BaseLiveOpsEvent* event = ManagerOf(type);
  if (!line || !event) return;
  event->LiveOpsDuration = save.canTrigger ? rule->duration : 0;
  // A new run takes its line at once. One that goes on keeps its tables until newer ones are here.
  DynamicEventManager::EventInfoData infoData{.type = type, .eventInfo = *line, .isLoadFromSave = save.isNew};
  infoData.eventInfo->ForceIdTimeMode = save.eventName;
  if (save.isNew) {
    const bool hasBegun = line->IsEventActive() && TimeOnline::WallClock() >= save.startTime;
    if (!hasBegun) return;
    event->BeginAnew();
    DynamicEventManager::I->HandleEvent(infoData);
    save.isNew = false;
    save.endDay = int(DateTime(save.endTime * DateTime::SECOND).DayNumber());
  } else {
    // The manager must take the line again after a new start of the game, and if there are newer tables.
    const eEventStatus status = event->EventStatus();
    const bool isIdle = status == eEventStatus::Unknown || status == eEventStatus::Error;
    if (isIdle || event->EventInfo->id != line->id || event->EventInfo->ver != line->ver)
      DynamicEventManager::I->HandleEvent(infoData);
  }
  if (save.canTrigger) event->OnEventTriggered();
}

// ---- Triggers

bool DynamicLiveOpsManager::IsShownToday(const LiveOpsEventData& rule) const {
  return std::ranges::count(listEventTriggeredInToday, rule.eventId) > 0;
}

std::vector<LiveOpsEventData> DynamicLiveOpsManager::CanTrigger(const std::string& location, int levelIndex) {
  UpdateLiveOpsEvents();
  std::vector<LiveOpsEventData> triggered;
  const int newestLevel = GameData::I->MaxLevelPlayed();
  const int level = levelIndex < 0 ? newestLevel : levelIndex;
  const int days = GameData::I->DayPlayed();
  const bool isInTeam = !OnlineManager::I->CacheTeamid().empty();
  for (const auto& [type, place] : sTriggerLocation) {
    const EventSave* run = place == location ? Data.liveopsEventData.activeEventDict.Find(type) : nullptr;
    const LiveOpsEventData* rule = run ? FindRule(run->eventLink) : nullptr;
    BaseLiveOpsEvent* event = ManagerOf(type);
    if (!rule || !event) continue;
    const bool isOnSale = !run->isBought && !run->isEnd && !run->isNew && event->IsEventReady(false);
    if (!isOnSale || (IsShownToday(*rule) && !rule->persistent)) continue;
    if (!run->canTrigger) {
      if (!rule->CanTriggerByCondition(level, newestLevel + 1, isInTeam, GameData::I->Coin(), days)) continue;
      if (!rule->TryActiveBySegment(UserSegment::Payment(), UserSegment::Activity())) continue;
      if (!event->BeginsWithPopup()) Begin(type);
    }
    triggered.push_back(*rule);
  }
  std::ranges::stable_sort(triggered, {}, &LiveOpsEventData::displayOrder);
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
  // Both the rule that runs and the one whose content it shows may allow only one purchase.
  const LiveOpsEventData* content = FindRule(save->eventLink);
  const LiveOpsEventData* running = FindRule(save->eventId);
  for (const LiveOpsEventData* bought : {content, running}) {
    const bool mustBeNoted = bought && !bought->onetimeId.empty() && !IsUsedUp(*bought);
    if (mustBeNoted) Data.liveopsEventData.onetimeList.push_back(bought->onetimeId);
  }
  if (!content || content->iapEnd) OnLiveOpsEventEnded(type, eventName);
}

void DynamicLiveOpsManager::OnLiveOpsEventShowStartup(eDynamicEventType type) {
  if (const EventSave* save = Data.liveopsEventData.activeEventDict.Find(type))
    listEventTriggeredInToday.push_back(save->eventLink);
}
