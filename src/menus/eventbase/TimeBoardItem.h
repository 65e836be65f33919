// TimeBoardItem.h: a small board that shows how much time is left, or a short text instead. It only shows: a hidden board
// stops counting and never calls back, so no event may rely on it to end.
//
//   timeBoard->SetTimeOfStopwatch(info.endTime, Do(this, [=] { Refresh(); }));
#pragma once
#include "engine/core/DateTime.h"
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class FreeAgain;
class Label;

class TimeBoardItem : public BaseUIComp {
  FIELDS(TimeBoardItem)
  // One of these three labels is shown.
  Ref<Label> textTime;             // the remaining time
  Ref<Label> textInfo;             // a text, such as "Finished"
  Ref<Label> textReach;            // the level that opens a feature
  Ref<ClipPlayer> clockAnimation;  // has the clips "Timer" and "ClockIdle"
  RoutineHandle crTime;

  // Count down to an end: "Online" by the server's clock, "Local" by that of the device. The end is a time in UTC, in
  // seconds or as a date, or for "OfStopwatch" a time of TimeOnline::Stopwatch. `callback` runs at the end of the frame in
  // which the time is up; functions with "NotDelayCallBack" call it at once.
  void SetTimeOnline(int64_t endTime, Action<> callback = {});
  void SetTimeOfStopwatch(int64_t endTime, Action<> callback = {});
  void SetTimeOnline(DateTime endTime, Action<> callback = {});
  void SetTimeOnlineNotDelayCallBack(int64_t endTime, Action<> callback = {});
  void SetTimeLocal(int64_t endTime, Action<> callback = {});
  void SetTimeLocal(DateTime endTime, Action<> callback = {});
  void SetTimeLocalNotDelayCallBack(DateTime endTime, Action<> callback = {});
  // Counts down until this is free again. If only the server can tell when, the board says so.
  void SetUntilFree(const FreeAgain& turn, Action<> callback = {});

  // These show a text, and end a countdown.
  void SetText(const std::string& text, bool isLocalize);
  void SetStart();
  void SetFinished();
  void SetNoInternet();
  void DisableCountTime();
  // Shows the level that opens a feature, if the board has a label for it. A countdown goes on unseen.
  void SetTextReach(const std::string& reachString);
  bool HasShowReach() const;

  void SetActiveTextTime(bool status);
  void SetTextFollowInput(int64_t remainTime);
  void UpdateAmountTimeText(int amount, bool isOnlyTakeSec);
  void PlayClockAnimation(const std::string& nameAnimation);

  void OnDisable() override { DisableCountTime(); }

 private:
  struct Count {
    int64_t end;        // in the units of `now`
    int64_t perSecond;  // how many of these units are a second
    int64_t (*now)();   // the clock
    bool delayCallBack;
  };
  void Begin(const Count& count, const Action<>& callback);
  Routine CRCountTime(Count count, Action<> callback);
  void ShowOnly(const Ref<Label>& label);
};
