// OfferRuns.h: offers by rules: which one is on, and when it comes to the player. DynamicLiveOpsManager.h lists the steps
// that a run takes.
#pragma once
#include "liveops/rules/LiveOpsRecords.h"
#include "liveops/rules/OfferRules.h"

class ISaveData;

class OfferRuns {
 public:
  // `save` is a part of `record`.
  OfferRuns(LiveOpsEventSave& save, ISaveData& record) : save(save), record(record) {}

  // ---- What the rules and the calendar say
  // New rules were read. `areNewest`: the server has just said so. If it can't be asked, the calendar's lines of the last
  // run of the game hold, too.
  void TakeNewRules(bool areNewest);
  void TakeLines(const std::vector<DynamicEventInfo>& lines);
  // Begins and ends runs, as the rules say now.
  void Update();
  void OnNewDay();

  // ---- When an offer comes. See the functions of DynamicLiveOpsManager that call these
  std::vector<LiveOpsEventData> Trigger(const std::string& place, int levelIndex);
  void Begin(eDynamicEventType type);

  // ---- What the offer's manager reports
  void OnEnded(eDynamicEventType type);
  void OnBought(eDynamicEventType type);
  void OnShown(eDynamicEventType type);

 private:
  // Seconds. An offer doesn't begin if its time would be cut short, unless so little is left that a full one can't come any
  // more.
  static constexpr int64_t EventShowMinDuration = 900;

  Map<eDynamicEventType, RulesInPlay> FindRulesInPlay() const;
  bool IsUsedUp(const LiveOpsEventData& rule) const;
  bool IsShownToday(const LiveOpsEventData& rule) const;

  void UpdateRun(eDynamicEventType type, EventSave& run, const RulesInPlay& inPlay);
  void EndRunIfOver(EventSave& run, const RulesInPlay& inPlay) const;
  bool CanStart(const LiveOpsEventData& rule, const EventSave& lastRun) const;
  void TryStartRun(EventSave& lastRun, const RulesInPlay& inPlay) const;
  void HandOver(eDynamicEventType type, EventSave& run) const;
  [[nodiscard]] bool DrawOnce(const LiveOpsEventData& rule, EventSave& run);
  // The rule whose content this run shows. None if there is no run, or if its rule is gone.
  const LiveOpsEventData* ContentOf(const EventSave* run) const { return run ? offerRules.Find(run->eventLink) : nullptr; }

  // Both belong to the manager that this object is a part of.
  LiveOpsEventSave& save;
  ISaveData& record;
  OfferRules offerRules;
  std::vector<int> listEventTriggeredInToday;  // The ids of rules whose offers were shown today.
  bool isUpdating = false;
};
