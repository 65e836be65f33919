// TargetViewer.h: the head of a running level: what the player still has to do, and how much time is left. Each kind of target
// fills it in its own way: things to collect have their plates, a boss has its hearts, and a level in which the player has to
// hold out has a bar of its own.
//
// LevelClock counts the time, and the session (RollixController) what was collected. This class only shows both.
#pragma once
#include "engine/scene/Component.h"

class CanvasGroup;
class HoldOutBar;
class TargetCollectItem;
class TargetViewer_Collect;
class TimeBoardIngame;
struct LevelConfig;

class TargetViewer : public Component {
  FIELDS(TargetViewer)
  Ref<CanvasGroup> canvasGroupTargetInfor;
  Ref<TargetViewer_Collect> targetCollectController;  // Targets of other kinds use only its first plate.
  Ref<TimeBoardIngame> timeBoard;
  Ref<Object> bossHearts;  // see TargetViewer_Boss.h
  Ref<HoldOutBar> Living;  // for levels in which the player has to hold out

  void OnLevelLoaded();
  void OnCollect();
  void FadeTargetInformation(float fadeValue, float fadeDuration);
  // The object to which a picture of the target flies when the level begins.
  Object* GetTargetGroupTranform() const;
  void OnEnable() override;
  void Update() override;

 private:
  TargetCollectItem* FirstItem() const;
  void ShowTargets(const LevelConfig& level);
  void OnBossHealthChanged();
  void OnPreWin();
  void ShowTimeBoard();
};
