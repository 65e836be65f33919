// TestResult.h: shows in a test play for how long the designer has played the level, and how the game ended.
#pragma once
#include "engine/scene/Component.h"

class Label;

class TestResult : public Component {
  FIELDS(TestResult)
  Ref<Label> textPlayingTime, textResult;

  void OnEnable() override;
  void Clear();  // The level isn't played any more: stops the clock, and takes the result away.

 private:
  void OnLevelLoaded();
  void OnStartPushDone();
  void OnEndLevel();
  void UpdatePlayingTime();
  Routine CRPlayingTime();
  RoutineHandle coPlayingTime;
  float playingTime = 0;  // Seconds since the chains rolled in.
};
