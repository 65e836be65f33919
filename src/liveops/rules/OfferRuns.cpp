// OfferRuns.cpp: begins, ends and triggers the runs of offers by rules.
#include "liveops/rules/OfferRuns.h"

#include "engine/core/DateTime.h"
#include "framework/core/ISaveData.h"
#include "framework/util/TrueWhile.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/BaseLiveOpsEvent.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/ads/AdsManager.h"
#include "services/server/TimeOnline.h"

static constexpr int64_t DAY = DateTime::SECONDS_PER_DAY;

static BaseLiveOpsEvent* OfferManagerOf(eDynamicEventType type) {
  return dynamic_cast<BaseLiveOpsEvent*>(BaseDynamicEvent::Find(type));
}

// ---- When runs are looked at

void OfferRuns::TakeNewRules(bool areNewest) {
  offerRules.TakeNewRules(save.table);
  record.SetDataChanged();
  if (!areNewest && !offerRules.HasLines()) offerRules.TryLoadSaveEvent();
  Update();
}

void OfferRuns::TakeLines(const std::vector<DynamicEventInfo>& lines) {
  offerRules.TakeLines(lines);
  Update();
}

void OfferRuns::OnNewDay() {
  listEventTriggeredInToday.clear();
  Update();
}

void OfferRuns::Update() {
  if (!offerRules.AreKnown() || isUpdating) return;
  const TrueWhile updating(isUpdating);  // Managers may report something while they are updated. The next update sees that.
  Guarded("the offers by rules", [this] {
    const Map<eDynamicEventType, RulesInPlay> inPlay = FindRulesInPlay();
    Map<eDynamicEventType, EventSave>& runs = save.activeEventDict;
    for (const auto& [type, rules] : inPlay)
      if (!runs.Contains(type)) runs[type].isEnd = true;
    for (auto& [type, run] : runs) UpdateRun(type, run, inPlay.Get(type));
    record.SetDataChanged();
  });
}

// ---- Which rules hold

// True if the player has bought the offer, and the rule says that it comes only once.
bool OfferRuns::IsUsedUp(const LiveOpsEventData& rule) const {
  return !rule.onetimeId.empty() && std::ranges::count(save.onetimeList, rule.onetimeId) > 0;
}

Map<eDynamicEventType, RulesInPlay> OfferRuns::FindRulesInPlay() const {
  const eUserPaySegment paySegment = UserSegment::Payment();
  const eUserActivitySegment activitySegment = UserSegment::Activity();
  const int64_t now = TimeOnline::WallClock();
  Map<eDynamicEventType, RulesInPlay> inPlay;
  for (const LiveOpsEventData& rule : offerRules.All()) {
    const bool isForPlayer = rule.CanValidateSegment(paySegment, activitySegment);
    if (!OfferRules::TriggerPlaces().Contains(rule.eventType) || now >= rule.endDate || !isForPlayer) continue;
    // A rule that is used up makes room for later ones, unless it still runs or another rule follows it.
    const EventSave* run = save.activeEventDict.Find(rule.eventType);
    const bool isRunning = run && !run->isEnd && (run->eventId == rule.eventId || run->eventLink == rule.eventId);
    if (IsUsedUp(rule) && !isRunning && rule.nextEvent == 0) continue;
    inPlay[rule.eventType].Add(rule, offerRules.LineOf(rule) != nullptr);
  }
  return inPlay;
}

// ---- One run

// A run that begins in the future was started while the device's clock was ahead. It ends now, or no other could come until
// then. The next run may come tomorrow. Only offers for weekends are started days before they begin.
static void EndRunFromFuture(EventSave& run) {
  const int64_t latestStart = TimeOnline::WallClock() + (run.isNew ? 7 * DAY : 0);
  const bool isFromFuture = TimeOnline::IsServerTimeReady() && run.startTime > latestStart;
  if (!isFromFuture) return;
  run.endDay = std::min(run.endDay, int(TimeOnline::DateTimeZoneNow().DayNumber()));
  run.startTime = 0;
  run.Close();
}

void OfferRuns::UpdateRun(eDynamicEventType type, EventSave& run, const RulesInPlay& inPlay) {
  EndRunFromFuture(run);
  if (!run.isEnd) EndRunIfOver(run, inPlay);
  if (run.isEnd) TryStartRun(run, inPlay);
  if (!run.isEnd) return HandOver(type, run);
  // The last run is over, and no other has followed it: its manager sells nothing more.
  BaseLiveOpsEvent* event = OfferManagerOf(type);
  if (event && event->EventStatus() == eEventStatus::Running) event->SetEventStatus(eEventStatus::Closed);
}

void OfferRuns::EndRunIfOver(EventSave& run, const RulesInPlay& inPlay) const {
  // What has begun for the player goes on as long as the rule exists, even if that is only for other players by now: those of lower
  // levels, for instance, or those who have paid less.
  const LiveOpsEventData* content = ContentOf(&run);
  const bool areForPlayer = run.canTrigger ? offerRules.Find(run.eventId) != nullptr
                                           : inPlay.Find(run.eventId) && inPlay.Find(run.eventLink);
  const bool hasRules = areForPlayer && content && offerRules.LineOf(*content);
  const bool isTimeOver = TimeOnline::WallClock() > run.endTime;
  if (hasRules && !isTimeOver) return;
  // If no rule of its kind is in play now, the run's id is kept, so that the next rule of the chain follows when the rules
  // are back.
  if (!inPlay.IsEmpty() && !inPlay.Find(run.eventId)) run.eventId = 0;
  run.Close();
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

bool OfferRuns::CanStart(const LiveOpsEventData& rule, const EventSave& lastRun) const {
  if (IsUsedUp(rule) || TimeOnline::WallClock() < rule.startDate) return false;
  if (rule.eventType == eDynamicEventType::RemoveAds && AdsManager::I->IsAdsRemoved()) return false;
  if (rule.reqNewDay && lastRun.endDay >= int(TimeOnline::DateTimeZoneNow().DayNumber())) return false;
  if (rule.reqNewLevel && lastRun.endLevel >= GameData::I->MaxLevelPlayed()) return false;
  if (!rule.CanStartByCondition(GameData::I->DayPlayed())) return false;
  const RunTime time = RunTimeOf(rule);
  const int64_t now = TimeOnline::WallClock();
  const bool wouldBeCutShort = rule.duration > 0 && now + rule.duration > time.end;
  return !wouldBeCutShort || time.end - now <= EventShowMinDuration;
}

// Replaces `run`, which is over, by the one that follows it, if the rule of that allows it now.
void OfferRuns::TryStartRun(EventSave& run, const RulesInPlay& inPlay) const {
  const LiveOpsEventData* rule = inPlay.After(run.eventId);
  if (!rule || !CanStart(*rule, run)) return;
  const LiveOpsEventData* content = rule->isLinkEvent ? inPlay.Find(rule->DrawLinkEvent()) : rule;
  if (!content || IsUsedUp(*content)) return;

  const RunTime time = RunTimeOf(*rule);
  EventSave next;
  next.endLevel = run.endLevel;
  next.endDay = run.endDay;
  next.eventId = rule->eventId;
  next.eventLink = content->eventId;
  next.startTime = time.start;
  next.endTime = time.end;
  next.eventName = content->eventName + DateTime(time.start * DateTime::SECOND).Format("yyyy-MM-dd");
  run = next;
}

// ---- The offer's manager, which leads a run from here on as any event

// The line of the calendar by which the offer's manager knows this run.
static EventInfoData LineForRun(eDynamicEventType type, const DynamicEventInfo& line, const EventSave& run) {
  // A new run takes its line at once. One that goes on keeps its tables until newer ones are here.
  EventInfoData data{.type = type, .eventInfo = line, .isLoadFromSave = run.isNew};
  data.eventInfo->ForceIdTimeMode = run.eventName;
  return data;
}

// Gives the manager a run that has begun. False if its time hasn't come.
static bool StartNewRun(BaseLiveOpsEvent& event, const DynamicEventInfo& line, EventSave& run) {
  const bool hasBegun = line.IsEventActive() && TimeOnline::WallClock() >= run.startTime;
  if (!hasBegun) return false;
  event.BeginAnew();
  DynamicEventManager::I->HandleEvent(LineForRun(event.EventType(), line, run));
  run.isNew = false;
  run.endDay = int(DateTime(run.endTime * DateTime::SECOND).DayNumber());
  return true;
}

// The manager must take the line again after a new start of the game, and if there are newer tables.
static void KeepCurrent(const BaseLiveOpsEvent& event, const DynamicEventInfo& line, const EventSave& run) {
  const eEventStatus status = event.EventStatus();
  const bool isIdle = status == eEventStatus::Unknown || status == eEventStatus::Error;
  const bool isCurrent = !isIdle && event.EventInfo->id == line.id && event.EventInfo->ver == line.ver;
  if (!isCurrent) DynamicEventManager::I->HandleEvent(LineForRun(event.EventType(), line, run));
}

void OfferRuns::HandOver(eDynamicEventType type, EventSave& run) const {
  const LiveOpsEventData* rule = ContentOf(&run);
  const DynamicEventInfo* line = rule ? offerRules.LineOf(*rule) : nullptr;
  BaseLiveOpsEvent* event = OfferManagerOf(type);
  if (!line || !event) return;
  event->LiveOpsDuration = run.canTrigger ? rule->duration : 0;
  if (!run.isNew) KeepCurrent(*event, *line, run);
  else if (!StartNewRun(*event, *line, run)) return;
  if (run.canTrigger) event->OnEventTriggered();
}

// ---- Triggers

bool OfferRuns::IsShownToday(const LiveOpsEventData& rule) const {
  return std::ranges::count(listEventTriggeredInToday, rule.eventId) > 0;
}

// Whether the offer comes, by the chance that the rule names.
bool OfferRuns::DrawOnce(const LiveOpsEventData& rule, EventSave& run) {
  if (run.draw == eOfferDraw::NotYet) {
    const bool comes = rule.TryActiveBySegment(UserSegment::Payment(), UserSegment::Activity());
    run.draw = comes ? eOfferDraw::Comes : eOfferDraw::StaysAway;
    record.SetDataChanged();
  }
  return run.draw == eOfferDraw::Comes;
}

std::vector<LiveOpsEventData> OfferRuns::Trigger(const std::string& place, int levelIndex) {
  Update();
  std::vector<LiveOpsEventData> triggered;
  const int newestLevel = GameData::I->MaxLevelPlayed();
  const int level = levelIndex < 0 ? newestLevel : levelIndex;
  const int days = GameData::I->DayPlayed();
  const bool isInTeam = !OnlineManager::I->CacheTeamid().empty();
  for (const auto& [type, placeOfType] : OfferRules::TriggerPlaces()) {
    EventSave* run = placeOfType == place ? save.activeEventDict.Find(type) : nullptr;
    const LiveOpsEventData* rule = ContentOf(run);
    BaseLiveOpsEvent* event = OfferManagerOf(type);
    if (!rule || !event || !run->IsOnSale() || !event->IsEventReady(false)) continue;
    if (IsShownToday(*rule) && !rule->persistent) continue;
    if (!run->canTrigger) {
      if (!rule->CanTriggerByCondition(level, newestLevel + 1, isInTeam, GameData::I->Coin(), days)) continue;
      if (!DrawOnce(*rule, *run)) continue;
      if (!event->BeginsWithPopup()) Begin(type);
    }
    triggered.push_back(*rule);
  }
  std::ranges::stable_sort(triggered, {}, &LiveOpsEventData::displayOrder);
  return triggered;
}

void OfferRuns::Begin(eDynamicEventType type) {
  EventSave* run = save.activeEventDict.Find(type);
  const LiveOpsEventData* rule = ContentOf(run);
  BaseLiveOpsEvent* event = OfferManagerOf(type);
  if (!rule || !event) return;
  run->canTrigger = true;
  event->LiveOpsDuration = rule->duration;
  event->OnEventTriggered();
  // From now on the player sees how long the offer lasts. So the run may go on after midnight.
  const int64_t shownEnd = TimeOnline::WallClock(TimeOnline::Now() + event->Duration());
  run->endTime = std::max(run->endTime, shownEnd);
  record.SetDataChanged();
}

// ---- What the offer's manager reports

void OfferRuns::OnEnded(eDynamicEventType type) {
  EventSave* run = save.activeEventDict.Find(type);
  if (!run || run->isEnd) return;
  run->endLevel = GameData::I->MaxLevelPlayed();
  run->isEnd = true;
  record.SetDataChanged();
  Update();
}

void OfferRuns::OnBought(eDynamicEventType type) {
  EventSave* run = save.activeEventDict.Find(type);
  if (!run || run->isEnd) return;
  run->isBought = true;
  record.SetDataChanged();
  // Both the rule that runs and the one whose content it shows may allow only one purchase.
  const LiveOpsEventData* content = ContentOf(run);
  const LiveOpsEventData* running = offerRules.Find(run->eventId);
  for (const LiveOpsEventData* bought : {content, running}) {
    const bool mustBeNoted = bought && !bought->onetimeId.empty() && !IsUsedUp(*bought);
    if (mustBeNoted) save.onetimeList.push_back(bought->onetimeId);
  }
  if (!content || content->iapEnd) OnEnded(type);
}

void OfferRuns::OnShown(eDynamicEventType type) {
  if (const EventSave* run = save.activeEventDict.Find(type)) listEventTriggeredInToday.push_back(run->eventLink);
}
