// DynamicEventManager.h: the registry of all events and offers that the server schedules. It downloads the server's
// calendar, chooses one line for each kind of event, has the tables of that line downloaded, and leads the event's manager
// through the steps of BaseDynamicEvent.h.
//
// The managers stand below this one in Prefabs/EventManagers.xml, and are handled in that order. Each is reached by its
// class:
//
//   if (MissionPassManager::I->IsAvailable()) …
//
// Files:
//   DynamicEventManager.cpp           the list of managers, what a level tells them, and events that go on from the last run
//   DynamicEventManager.List.cpp      the calendar: which line holds for each kind, and which tables are needed when
//   DynamicEventManager.Handling.cpp  one event, from its line to a running manager
//   DynamicEventManager.Views.cpp     texts for developers
#pragma once
#include "engine/core/Semaphore.h"
#include "framework/core/Singleton.h"
#include "liveops/BaseDynamicEvent.h"

class DynamicEventManager : public ManualSingletonMono<DynamicEventManager> {
  FIELDS(DynamicEventManager)
  static constexpr double WAIT_TIME = 10;  // Seconds: the longest wait for answers of other systems.

  // The line of the calendar that was chosen for a kind of event.
  struct EventInfoData {
    eDynamicEventType type{};
    std::optional<DynamicEventInfo> eventInfo;  // None if there is no such event now.
    bool isLoadFromSave = false;                // The line comes from this device, not from the server.
    int tag = 0;                                // The bits of eEventTagType: which kinds of trials the line belongs to.
    std::vector<DynamicEventTagInfo> tagInfo;   // These trials.
  };

  void Awake() override;

  // ---- Managers
  static BaseDynamicEvent* GetBaseEvent(eDynamicEventType type);  // None if the kind has no manager.
  std::vector<BaseDynamicEvent*> GetListBaseEvent() const;
  static std::string GetBaseEventId(eDynamicEventType type);  // The window that the player is in. Empty if there is none.
  // Asks one manager after the other, and ends with the first that answers true.
  template <class Rule>
  static bool Any(Rule rule) {
    if (!I) return false;
    for (const auto& [type, event] : I->registerDict)
      if (event && rule(*event)) return true;
    return false;
  }
  template <class Call>
  static void ForEach(Call call) {
    Any([&](BaseDynamicEvent& event) {
      call(event);
      return false;
    });
  }
  void OnLevelsLeft();

  // ---- At the start, and around the sign-in
  void RegisterAllEventList();
  // Lets events go on that ran when the game was closed. This needs no network.
  Task<> UpdateDynamicEventFromSave();
  // The player is signed in: downloads the calendar. Further calls do nothing until RestartDynamicEvent.
  Task<> UpdateDynamicEvent();
  // The player signs in anew, or has been away for hours: the next call of UpdateDynamicEvent downloads the calendar again.
  void RestartDynamicEvent();
  // The device has slept: ends the events whose time is over, and begins those whose time has come.
  void CatchUp();
  // True from RestartDynamicEvent until the events of the new calendar have their tables.
  bool IsUpdating() const { return isUpdating; }

  // ---- The calendar
  // Chooses a line for each kind of event and handles it. Then downloads tables that are needed soon.
  Task<> HandleAllEventList(std::vector<DynamicEventInfo> eventList, std::vector<DynamicEventTagInfo> tagList);
  static inline constinit Event<eDynamicEventType, const EventInfoData&> OnSetEventInfoData;  // A line was chosen.
  static inline constinit Event<> OnSetAllEventInfoData;                                      // All lines were chosen.

  // ---- One event. A newer call for the same kind ends those that still wait for tables
  // Gives the manager another line. If the event runs already, it goes on with its last line until the new tables are here.
  Task<> HandleEvent(EventInfoData infoData);
  // Leads the event through the steps again, from CheckUnlockCondition on, with the line that it has.
  Task<> ReHandleEvent(BaseDynamicEvent* event);
  // Only the last steps: settings and tables. The event runs afterwards, or has the status Error.
  Task<> DownloadContentEvent(BaseDynamicEvent* event);
  // Downloads the tables of a line that are missing on this device. True if all of them are here.
  Task<bool> FetchTables(DynamicEventInfo info);
  // For a line whose new tables were refused, or can't be downloaded: they are asked for again later, and until then `info`
  // gets the last tables of this line that were good. False if there are none.
  bool FallBack(DynamicEventInfo& info);
  // True if the player has paid in this line for rewards that come later. See BaseDynamicEvent::IsPaidAhead.
  static bool HasPaidAhead(const BaseDynamicEvent& event, const std::string& line);
  // Replaces the tables and settings of `info` by those that the event has now, if the player must keep those: when the
  // window is over, and when the player has paid for rewards that come later.
  static void KeepTables(const BaseDynamicEvent& event, DynamicEventInfo& info);

  // ---- For developers. `kind` is the name of an eDynamicEventType
  static std::string CheatShowEventStatus();
  static std::string CheatShowEventInfo(const std::string& kind);
  static std::string CheatShowEventConfig(const std::string& kind);
  static std::string CheatShowEventProgress(const std::string& kind);
  // The line by which the event runs now, or runs next. None if the calendar has none.
  static const DynamicEventInfo* CheatWindow(eDynamicEventType type);

  static inline constinit Event<eDynamicEventType> OnEventSuccessDownload, OnEventFailDownload, OnEventNotUnlock, OnEventNotFound,
      OnEventEnded;

 private:
  void OnLevelPreload();
  void OnPreWin();
  void OnLevelWon();
  void OnLevelLost();
  void OnSyncDataFromCloud();
  void OnInternetStatusChanged(bool online);
  void OnSegmentsSettled() { areSegmentsSettled = true; }

  // All lines that hold now, for each kind.
  using Candidates = Map<eDynamicEventType, std::vector<EventInfoData>>;
  Candidates FindCandidates(const std::vector<DynamicEventInfo>& eventList, const std::vector<DynamicEventTagInfo>& tagList) const;
  Task<> Choose(BaseDynamicEvent* event, std::vector<EventInfoData>& candidates, const std::vector<DynamicEventInfo>& eventList);
  Task<> FollowLine(BaseDynamicEvent* event, const std::vector<DynamicEventInfo>& eventList);
  void JudgeAgain();

  // What the calendar needs next.
  struct Due {
    std::vector<DynamicEventInfo> soon, later;    // Lines, by when their tables are needed.
    std::vector<DynamicEventInfo> offersByRules;  // Those of DynamicLiveOpsManager. They stand in the other lists, too.
    std::optional<int64_t> nextStart;             // When the next event begins.
  };
  static Due FindDue(const std::vector<DynamicEventInfo>& eventList);
  Task<> FetchAhead(Due due);
  Routine CRJudgeAgainAt(int64_t time);
  void AskAgainFor(const std::string& line);

  Map<eDynamicEventType, Ref<BaseDynamicEvent>> registerDict;
  // How often each kind was handled. A call that has waited compares this number, and ends if a newer one has begun.
  Map<eDynamicEventType, int> turns;
  int judgement = 0;  // How often the calendar was judged. It serves the same purpose.

  bool hasRestoredEvents = false;   // UpdateDynamicEventFromSave is complete.
  bool hasCalendar = false;         // The server has answered since the last RestartDynamicEvent.
  bool areSegmentsSettled = false;  // It is known to which groups of players the player belongs, or that nobody can tell.
  bool isUpdating = false;

  std::vector<DynamicEventInfo> allEventCache;   // The calendar as the server has sent it.
  std::vector<DynamicEventTagInfo> allTagCache;  // Its trials.
  std::optional<int64_t> nextStart;              // When the next event of the calendar begins.
  RoutineHandle waitForNextStart;

  // Tables are small, and on a slow network each waits for its answer. So this many events download at the same time.
  static constexpr int PARALLEL_DOWNLOADS = 6;
  Semaphore downloads{PARALLEL_DOWNLOADS};
  static constexpr int64_t FIRST_PAUSE = 15;
  int64_t pauseBeforeAskingAgain = FIRST_PAUSE;  // Seconds. It doubles with each attempt.
  std::vector<std::string> linesWithoutTables;
  RoutineHandle askAgain;
};
