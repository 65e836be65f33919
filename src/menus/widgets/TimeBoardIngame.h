// TimeBoardIngame.h: shows how long a level lasts that the clock ends. LevelClock counts.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Label;

class TimeBoardIngame : public BaseUIComp {
  FIELDS(TimeBoardIngame)
  Ref<Label> textTime;
  Ref<ClipPlayer> clockAnimation;  // "Timer" and "ClockIdle"

  void SetTimeLocal(float seconds);
  void PlayClockAnimation(const std::string& nameAnimation);
};
