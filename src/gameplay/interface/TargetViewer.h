// TargetViewer.h: the panel with the level's target. It shows the hearts of a boss, and has the clock by which boss and
// mining levels end.
#pragma once
#include "engine/scene/Component.h"

class BossHeartProgressItem;
class TimeBoardIngame;

class TargetViewer : public Component {
  FIELDS(TargetViewer)
  Ref<TimeBoardIngame> timeBoard;

  void OnLevelLoaded();
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnBossTimeOut();
};

class TargetViewer_Boss : public Component {
  FIELDS(TargetViewer_Boss)
  Ref<BossHeartProgressItem> bossHeartProgressItem;

  void OnLevelLoaded();
  void OnBossHealthChanged();
  void OnEnable() override;
  void OnDisable() override;

 private:
  Routine DelayUpdate();
};
