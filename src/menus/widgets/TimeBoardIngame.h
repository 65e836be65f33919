// TimeBoardIngame.h: the time of a level that is won or lost by the clock. It runs while the chains do.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Label;

class TimeBoardIngame : public BaseUIComp {
  FIELDS(TimeBoardIngame)
  Ref<Label> textTime;
  Ref<Label> textInfo;
  Ref<ClipPlayer> clockAnimation;  // "Timer" and "ClockIdle"

  // So many seconds of play.
  void SetTimeLocal(float endTime, Action<> callback = {});
  void PlayClockAnimation(const std::string& nameAnimation);
  void StopClockAnimation();

  void OnDisable() override;

 private:
  Routine CRCountTime(float endTime, Action<> callback);
  RoutineHandle crTime;
  bool isRun = false;  // the clock has begun to tick
};
