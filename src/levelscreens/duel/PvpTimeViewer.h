// PvpTimeViewer.h: the clock of a match. It begins with "Go!", and calls the last seconds.
#pragma once
#include "engine/scene/Component.h"

class ClipPlayer;
class Label;

class PvpTimeViewer : public Component {
  FIELDS(PvpTimeViewer)
  Ref<Label> textTimeViewer;
  Ref<ClipPlayer> clockAnimation;  // has the clips "ClockIdle" and "Timer"
  Ref<Label> callText;  // large words over the level

  void OnLevelLoaded();
  void OnPvpTimeChange();  // comes once a second
  void PlayClockAnimation(const std::string& name);

  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowTime();
  void Begin();
  void CountDown(int remainingSeconds);
  void Call();  // shows `callText`
  bool isClockRun = false;
};
