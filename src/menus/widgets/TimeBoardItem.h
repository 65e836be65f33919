// TimeBoardItem.h: the small board that shows how much time is left, on the clock that its owner names. It only shows: a
// board that is hidden stops, and never calls back, so nothing may end by one.
//
//   timeBoard->SetTimeOnline(info.endTime, true, Do(this, [=] { Refresh(); }));
#pragma once
#include "engine/core/DateTime.h"
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Label;

class TimeBoardItem : public BaseUIComp {
  FIELDS(TimeBoardItem)
  Ref<Label> textTime;   // one of these three is seen
  Ref<Label> textInfo;
  Ref<Label> textReach;
  Ref<ClipPlayer> clockAnimation;  // "Timer" and "ClockIdle"
  RoutineHandle crTime;

  // The callback comes after the frame in which the time is up; "NotDelayCallBack" at once. The end is UTC, or a time
  // of TimeOnline::Stopwatch; UtcAt gives that of a date.
  void SetTimeOnline(int64_t endTime, bool isOfStopwatch = false, Action<> callback = {});
  void SetTimeOnline(DateTime endTime, Action<> callback = {});
  void SetTimeOnlineNotDelayCallBack(int64_t endTime, Action<> callback = {});
  void SetTimeLocal(int64_t endTime, Action<> callback = {});
  void SetTimeLocal(DateTime endTime, Action<> callback = {});
  void SetTimeLocalNotDelayCallBack(DateTime endTime, Action<> callback = {});

  // These end a count.
  void SetText(const std::string& text, bool isLocalize);
  void SetStart();
  void SetFinished();
  void SetNoInternet();
  void DisableCountTime();
  // The level that opens a feature, on boards that have room for it. A count goes on behind it.
  void SetTextReach(const std::string& reachString);
  bool HasShowReach() const;

  void SetActiveTextTime(bool status);
  void SetTextFollowInput(int64_t remainTime);
  void UpdateAmountTimeText(int amount, bool isOnlyTakeSec);
  void PlayClockAnimation(const std::string& nameAnimation);

  void OnDisable() override { DisableCountTime(); }

 private:
  // Ends and times of a clock are compared in its own units.
  struct Count {
    int64_t end, perSecond;
    int64_t (*now)();
    bool delayCallBack;
  };
  void Begin(const Count& count, const Action<>& callback);
  Routine CRCountTime(Count count, Action<> callback);
  void ShowOnly(const Ref<Label>& label);
};
