// TargetViewer.h: the head of a running level: what the player still has to do, and how much time is left. LevelClock counts
// that time, and the session (RollixController) what was collected; the classes here only show both.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/interface/HoldOutBar.h"

class BaseBoss;
class BossHeartProgressItem;
class CanvasGroup;
class Image;
class Label;
class TargetCollectItem;
class TimeBoardIngame;
struct LevelConfig;
struct LevelTargetInfo;

// TargetViewer_Collect: a row of plates, each with a thing to collect and the number that is still missing. In a duel each
// side has a row of its own.
class TargetViewer_Collect : public Component {
  FIELDS(TargetViewer_Collect)
  bool isBot = false;  // The row belongs to the opponent.
  std::vector<Ref<TargetCollectItem>> items;
  float delayShowCheck = 0.5f;  // Seconds until the tick appears on a plate whose things are all collected.

  // Shows one plate for each target, and hides the others.
  void SetData(const std::vector<LevelTargetInfo>& targets);
  void OnCollect();

  void OnEnable() override;
};

// TargetViewer: the whole head of the level. Each kind of target fills it in its own way: things to collect have their
// plates, a boss has its hearts, and a level in which the player has to hold out has a bar of its own.
class TargetViewer : public Component {
  FIELDS(TargetViewer)
  Ref<CanvasGroup> canvasGroupTargetInfor;
  Ref<TargetViewer_Collect> targetCollectController;  // Targets of other kinds use only its first plate.
  Ref<TimeBoardIngame> timeBoard;
  Ref<Object> bossHearts;

  HoldOutBar holdOut;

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
  void OnPreWin() { holdOut.Celebrate(); }
  void ShowTimeBoard();
};

// TargetViewer_Boss: the hearts of the boss. While two bosses fight, each has a face and a row of hearts; when one of them
// has fallen, the other gets the large row.
class TargetViewer_Boss : public Component {
  FIELDS(TargetViewer_Boss)
  Ref<BossHeartProgressItem> bossHeartProgressItem;  // The large row, for a single boss.
  Ref<Object> pair;                                  // Holds the faces and small rows of two bosses.
  std::vector<Ref<Image>> faces;
  std::vector<Ref<BossHeartProgressItem>> hearts;

  void OnLevelLoaded();
  void OnBossHealthChanged();
  void OnEnable() override;

 private:
  Routine CRShowWhenBossIsThere();
  void ShowFightingBosses();
  std::vector<Ref<BaseBoss>> pairOfBosses;  // Empty unless two bosses fight.
};
