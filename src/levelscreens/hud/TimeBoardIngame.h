// TimeBoardIngame.h: shows the remaining time of a level that must be won in time. LevelClock counts that time.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Label;

class TimeBoardIngame : public BaseUIComp {
  FIELDS(TimeBoardIngame)
  Ref<Label> textTime;
  Ref<ClipPlayer> clockAnimation;  // has the clips "Timer" and "ClockIdle"

  void SetTimeLocal(float seconds);
  void PlayClockAnimation(const std::string& nameAnimation);
};
