// DynamicEventManager.h: the registry of all events and offers that the server schedules. It chooses one line of the server's
// calendar for each kind of event, has the tables of that line downloaded, and leads the event's manager through the steps of
// BaseDynamicEvent.h.
//
// The managers stand below this one in Prefabs/EventManagers.xml, and are handled in that order. Each is reached by its
// class:
//
//   if (MissionPassManager::I->IsAvailable()) …
//
// Files:
//   DynamicEventManager.cpp           the list of managers, and events that go on from the last run
//   DynamicEventManager.List.cpp      judges the calendar: what holds now, and what is needed next
//   DynamicEventManager.Handling.cpp  one event, from its line to a running manager
//   DynamicEventManager.Views.cpp     texts for developers
// Classes with jobs of their own:
//   ServerCalendar   downloads the calendar, and keeps it
//   CalendarAlarm    says when the calendar must be judged again
//   CalendarChoice   chooses a line for each kind of event
//   EventTables      sees to it that events have their tables
#pragma once
#include <set>

#include "framework/core/Singleton.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventsInLevels.h"
#include "liveops/calendar/CalendarAlarm.h"
#include "liveops/calendar/CalendarChoice.h"
#include "liveops/calendar/LatestCall.h"
#include "liveops/calendar/ServerCalendar.h"
#include "liveops/tables/EventTables.h"

class DynamicEventManager : public ManualSingletonMono<DynamicEventManager> {
  FIELDS(DynamicEventManager)
  static constexpr double WAIT_TIME = 10;  // Seconds: the longest wait for answers of other systems.

  void Awake() override;

  // ---- Managers
  static BaseDynamicEvent* GetBaseEvent(eDynamicEventType type);  // None if the kind has no manager.
  std::vector<BaseDynamicEvent*> GetListBaseEvent() const;
  static std::string GetBaseEventId(eDynamicEventType type);  // The window that the player is in. Empty if there is none.
  // Asks one manager after the other, and ends with the first that answers true. Without a scene there are no managers, and
  // the answer is no.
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
  template <class Call>
  static void ForEachAvailable(Call call) {
    ForEach([&](BaseDynamicEvent& event) {
      if (event.IsAvailable()) call(event);
    });
  }
  void OnLevelsLeft();

  // ---- At the start, and around the sign-in
  void RegisterAllEventList();
  // Lets events go on that ran when the game was closed. This needs no network.
  Task<> UpdateDynamicEventFromSave();
  // The player is signed in: downloads the calendar, unless it is here since the last RestartDynamicEvent.
  Task<> UpdateDynamicEvent();
  // The player signs in anew, or has been away for hours: the next call of UpdateDynamicEvent downloads the calendar again.
  void RestartDynamicEvent();
  // The device has slept: ends the events whose time is over, and begins those whose time has come.
  void CatchUp();
  // True from RestartDynamicEvent until the events of the new calendar have their tables.
  bool IsUpdating() const { return isUpdating; }

  // ---- The calendar
  static inline constinit Event<eDynamicEventType, const EventInfoData&> OnSetEventInfoData;  // A line was chosen.
  static inline constinit Event<> OnSetAllEventInfoData;                                      // All lines were chosen.

  // ---- One event. A newer call for the same kind ends those that still wait for tables
  // Gives the manager another line. If the event runs already, it goes on with its last line until the new tables are here.
  Task<> HandleEvent(EventInfoData infoData);
  // Leads the event through the steps again, from CheckUnlockCondition on, with the line that it has.
  Task<> ReHandleEvent(BaseDynamicEvent* event);
  // Only the last steps: settings and tables. The event runs afterwards, or has the status Error.
  Task<> DownloadContentEvent(BaseDynamicEvent* event);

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
  void OnSyncDataFromCloud();
  void OnInternetStatusChanged(bool online);
  void OnSegmentsSettled() { areSegmentsSettled = true; }

  // ---- The calendar, step by step
  // Chooses a line for each kind of event and handles it. Then downloads tables that are needed soon.
  Task<> HandleAllEventList();
  Task<> WaitForAnswers(bool needsSegments, bool needsRemoteSettings);
  std::vector<Task<>> HandleChosenLines(const CalendarChoice& choice, const std::vector<DynamicEventInfo>& eventList);
  Task<> FollowLine(BaseDynamicEvent* event, const std::vector<DynamicEventInfo>& eventList);
  void TellCalendarHasChanged();
  Task<> FetchAhead(std::vector<DynamicEventInfo> eventList, LatestCall::Turn turn);
  void BeginIfLate(const DynamicEventInfo& line);
  void SellByLastTables(DynamicEventInfo& line);
  void DeleteOldLines(const std::vector<DynamicEventInfo>& eventList);
  // The tables of this line can't be had now: tries again later.
  void AskAgainFor(const std::string& line);

  // ---- One event
  [[nodiscard]] bool TakeLastTables(BaseDynamicEvent& event);
  Task<> ReplaceDamagedTables(BaseDynamicEvent* event, LatestCall::Turn turn);

  Map<eDynamicEventType, Ref<BaseDynamicEvent>> registerDict;
  EventsInLevels levels;
  EventTables tables;

  bool hasRestoredEvents = false;   // UpdateDynamicEventFromSave is complete.
  bool areSegmentsSettled = false;  // It is known to which groups of players the player belongs, or that nobody can tell.
  bool isUpdating = false;

  ServerCalendar calendar;
  CalendarAlarm alarm{*this};
  std::set<std::string> linesFetchedAnew;  // Lines whose tables were downloaded anew in this run: see ReplaceDamagedTables.

  LatestCall judging;
  Map<eDynamicEventType, LatestCall> handling;
};
