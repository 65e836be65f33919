// BossIntroIngame.h: introduces the boss before its level begins.
#pragma once
#include "engine/animation/Animator.h"

class BossHeartProgressItem;
class Image;
class Label;
struct LevelTargetInfo;

class BossIntroIngame : public Component {
  FIELDS(BossIntroIngame)
  Ref<Animator> bossIntroAnimator;
  static inline Action<> OnHideBossIntro;

  void ShowBossInTroWhenStartLevel();
  void HideBossIntro();  // called by its clip
  void Hide() { SetActive(false); }
};

// ShowTargetBoss: who it is, and how much it takes.
class ShowTargetBoss : public Component {
  FIELDS(ShowTargetBoss)
  std::vector<Ref<Image>> bossIcons;
  Ref<Label> nameBossText;
  Ref<BossHeartProgressItem> bossHeartProgressItem;

  void SetData(const LevelTargetInfo& info);
  void UpdateHeart();
};
