// TargetViewer.h: the plates with what is still to do in a running level, and with the time that LevelClock counts.
#pragma once
#include "engine/scene/Component.h"

class BaseBoss;
class BossHeartProgressItem;
class CanvasGroup;
class Image;
class TargetCollectItem;
class TimeBoardIngame;
struct LevelTargetInfo;

// TargetViewer_Collect: what one side still has to collect; a match has two.
class TargetViewer_Collect : public Component {
  FIELDS(TargetViewer_Collect)
  bool isBot = false;  // of the computer's player
  std::vector<Ref<TargetCollectItem>> items;
  float delayShowCheck = 0.5f;

  void SetData(const std::vector<LevelTargetInfo>& targets);
  void OnCollect();

  void OnEnable() override;
};

class TargetViewer : public Component {
  FIELDS(TargetViewer)
  Ref<CanvasGroup> canvasGroupTargetInfor;
  Ref<TargetViewer_Collect> targetCollectController;  // all other targets have its first plate
  Ref<TimeBoardIngame> timeBoard;
  Ref<Object> bossHearts;

  // Holding out: a bar with marks, and somebody who walks along it.
  Ref<Object> Living, avatar, holeOn, livingWinEffectObject;
  Ref<Image> LivingProgress;
  std::vector<Ref<Image>> targetLivingNodes;
  Res<class Sprite> livingNodeActiveSprite, livingNodeDeactiveSprite;

  void OnLevelLoaded();
  void OnCollect();
  void FadeTargetInformation(float fadeValue, float fadeDuration);
  // Where a target's picture belongs.
  Object* GetTargetGroupTranform() const;
  // Points in time, in whole seconds, that divide a level of `seconds`.
  static std::vector<int> LivingNodes(int seconds, int count);

  void OnEnable() override;
  void Update() override;

 private:
  TargetCollectItem* FirstItem() const;
  void OnBossHealthChanged();
  void ResetUITargetLiving();
  void OnPreWin();
  void ShowLivingTime();
};

// TargetViewer_Boss: the hearts of a boss, or of two in a row each until one is left.
class TargetViewer_Boss : public Component {
  FIELDS(TargetViewer_Boss)
  Ref<BossHeartProgressItem> bossHeartProgressItem;
  Ref<Object> pair;
  std::vector<Ref<Image>> faces;
  std::vector<Ref<BossHeartProgressItem>> hearts;

  void OnLevelLoaded();
  void OnBossHealthChanged();
  void OnEnable() override;

 private:
  Routine DelayUpdate();
  void ShowWhoFights();
  std::vector<Ref<BaseBoss>> two;
};
