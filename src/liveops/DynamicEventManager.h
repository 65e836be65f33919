// DynamicEventManager.h: the registry of all events and offers that the server schedules. It fetches their list, chooses one
// event of each kind, has its tables downloaded, and leads its manager through the steps of BaseDynamicEvent.h.
//
// The managers stand below it in Prefabs/EventManagers.xml and are handled in that order. Each is reached by its class:
//
//   if (MissionPassManager::I->IsAvailable()) …
//
//   DynamicEventManager.cpp  the registry, and events that go on from the last run
//   .List                    the server's list, and what starts next
//   .Handling                one event from its description to a running manager
//   .Views                   texts for developers
#pragma once
#include "engine/core/Semaphore.h"
#include "framework/core/Singleton.h"
#include "liveops/BaseDynamicEvent.h"

class DynamicEventManager : public ManualSingletonMono<DynamicEventManager> {
  FIELDS(DynamicEventManager)
  static constexpr double WAIT_TIME = 10;  // seconds, of every wait for others

  // An event that was chosen for a kind.
  struct EventInfoData {
    eDynamicEventType type{};
    std::optional<DynamicEventInfo> eventInfo;  // none: there is no such event
    bool isLoadFromSave = false;
    int tag = 0;                                // bits of eEventTagType
    std::vector<DynamicEventTagInfo> tagInfo;
  };

  void Awake() override;

  // ---- Managers
  static BaseDynamicEvent* GetBaseEvent(eDynamicEventType type);  // none when there is none
  std::vector<BaseDynamicEvent*> GetListBaseEvent() const;
  static std::string GetBaseEventId(eDynamicEventType type);
  // Does one of them say so?
  template <class Rule>
  static bool Any(Rule rule) {
    if (!I) return false;
    for (const auto& [type, event] : I->registerDict)
      if (event && rule(*event)) return true;
    return false;
  }
  void OnLevelsLeft();

  // ---- At the start, and around the sign-in
  void RegisterAllEventList();
  // Events that were running go on, without a network.
  Task<> UpdateDynamicEventFromSave();

  // The player is signed in: fetches the lists of live-ops and of events, once.
  Task<> UpdateDynamicEvent();
  // He signs in anew, or has been away for hours: the next call fetches it again.
  void RestartDynamicEvent();
  // The game has slept: what has ended meanwhile is over, and what has begun runs.
  void CatchUp();
  // Until the new list is judged, and its events have their tables.
  bool IsUpdating() const { return isUpdating; }

  // ---- The list
  // Chooses an event of each kind, and then fetches ahead.
  Task<> HandleAllEventList(std::vector<DynamicEventInfo> eventList, std::vector<DynamicEventTagInfo> tagList);
  static inline constinit Event<eDynamicEventType, const EventInfoData&> OnSetEventInfoData;
  static inline constinit Event<> OnSetAllEventInfoData;

  // ---- One event. A newer call for the same kind ends those that still wait for tables
  // What the player has of it goes on until the new tables are here.
  Task<> HandleEvent(EventInfoData infoData);
  // With the description that it has, from the unlock condition on.
  Task<> ReHandleEvent(BaseDynamicEvent* event);
  // Settings and tables alone; ends with Running or Error.
  Task<> DownloadContentEvent(BaseDynamicEvent* event);
  // True when all that the event needs for this description is here.
  Task<bool> FetchTables(DynamicEventInfo info);
  // New tables are refused, or can't be had: they are asked for again, and meanwhile the description takes the last ones of its line, also
  // if they were fetched ahead of its first day. False when there are none.
  bool FallBack(DynamicEventInfo& info);
  static void TakeTables(const DynamicEventInfo& from, DynamicEventInfo& info);  // and settings, but no days
  // Has the player paid for what the present window of this line gives later?
  static bool HasPaidAhead(const BaseDynamicEvent& event, const std::string& line);
  // A window has the settings and tables that the player knows once it is over. Where he has paid ahead, newer ones may only add to them.
  static void KeepTables(const BaseDynamicEvent& event, DynamicEventInfo& info);

  // ---- For developers, by the name of a kind
  static std::string CheatShowEventStatus();
  static std::string CheatShowEventInfo(const std::string& kind);
  static std::string CheatShowEventConfig(const std::string& kind);
  static std::string CheatShowEventProgress(const std::string& kind);
  // When it runs, or runs next, by the server's list; none when it doesn't.
  static const DynamicEventInfo* CheatWindow(eDynamicEventType type);

  static inline constinit Event<eDynamicEventType> OnEventSuccessDownload, OnEventFailDownload, OnEventNotUnlock, OnEventNotFound,
      OnEventEnded;

 private:
  void OnLevelPreload();
  void OnPreWin();
  void OnLevelWon();
  void OnLevelLost();
  void OnSyncDataFromCloud();
  void AskAgain(const std::string& eventId);

  using Candidates = Map<eDynamicEventType, std::vector<EventInfoData>>;
  Candidates FindCandidates(const std::vector<DynamicEventInfo>& eventList, const std::vector<DynamicEventTagInfo>& tagList) const;
  Task<> Choose(BaseDynamicEvent* event, std::vector<EventInfoData>& candidates, const std::vector<DynamicEventInfo>& eventList);
  Task<> FollowLine(BaseDynamicEvent* event, const std::vector<DynamicEventInfo>& eventList);
  // By when tables of the list are needed.
  struct Due {
    std::vector<DynamicEventInfo> soon, later;
    std::vector<DynamicEventInfo> offersByRules;  // also among the others
    std::optional<int64_t> nextStart;  // of the next event that begins
  };
  static Due FindDue(const std::vector<DynamicEventInfo>& eventList);
  Task<> FetchAhead(Due due);
  Routine CRWaitForNextEvent(int64_t startTime);
  void JudgeAgain();
  void OnSegmentsSettled() { isFinishUpdateLiveOps = true; }
  void OnInternetStatusChanged(bool online);

  Map<eDynamicEventType, Ref<BaseDynamicEvent>> registerDict;
  Semaphore smpSlim{6};  // events that download at the same time: tables are small, and on a slow line each waits for its answer
  Map<eDynamicEventType, int> turns;  // of the calls that handle a kind: the last one counts
  bool isFinishUpdateFromSave = false, isFinishGetEventList = false, isFinishUpdateLiveOps = false;
  bool isUpdating = false;
  std::vector<DynamicEventInfo> allEventCache;  // the list as it came
  std::vector<DynamicEventTagInfo> allTagCache;
  int judgement = 0;  // a newer one ends those before it
  std::optional<int64_t> nextStart;  // of an event in the list
  RoutineHandle waitNextEventThread;
  std::vector<std::string> missing;  // events whose tables the line has refused
  static constexpr int64_t FIRST_PAUSE = 15;
  int64_t pause = FIRST_PAUSE;  // seconds, until they are asked for again
  RoutineHandle askAgain;
};
