// TargetViewer.h: the head of a running level: what the player still has to do, and how much time is left. LevelClock counts
// that time, and the session (RollixController) what was collected; the classes here only show both.
#pragma once
#include "engine/scene/Component.h"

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
// plates, a boss has his hearts, and a level in which the player has to hold out has a bar with a figure that walks along
// it.
class TargetViewer : public Component {
  FIELDS(TargetViewer)
  Ref<CanvasGroup> canvasGroupTargetInfor;
  Ref<TargetViewer_Collect> targetCollectController;  // Targets of other kinds use only its first plate.
  Ref<TimeBoardIngame> timeBoard;
  Ref<Object> bossHearts;

  // ---- For levels in which the player has to hold out ("Living")
  Ref<Object> Living, avatar, holeOn, livingWinEffectObject;
  Ref<Image> LivingProgress;
  std::vector<Ref<Image>> targetLivingNodes;  // The marks on the bar.
  std::vector<Ref<Label>> targetLivingTimes;  // The seconds below each mark.
  Res<class Sprite> livingNodeActiveSprite, livingNodeDeactiveSprite;

  void OnLevelLoaded();
  void OnCollect();
  void FadeTargetInformation(float fadeValue, float fadeDuration);
  // The object to which a picture of the target flies when the level begins.
  Object* GetTargetGroupTranform() const;
  // The seconds at which the marks stand on the bar of a level that lasts `seconds`. The last one is its end.
  //
  //   LivingNodes(90, 3)    30, 60, 90
  //   LivingNodes(100, 3)   25, 50, 100   if `seconds` can't be divided by `count`
  static std::vector<int> LivingNodes(int seconds, int count);

  void OnEnable() override;
  void Update() override;

 private:
  TargetCollectItem* FirstItem() const;
  void ShowTargets(const LevelConfig& level);
  void OnBossHealthChanged();
  void ResetUITargetLiving();
  void OnPreWin();
  void ShowLivingTime();
  void ShowTimeBoard();

  int livingSeconds = 1;         // How long the player has to hold out.
  std::vector<int> livingMarks;  // The seconds at which the marks on the bar stand.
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
