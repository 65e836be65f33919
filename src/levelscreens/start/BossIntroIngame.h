// BossIntroIngame.h: introduces the boss before a level begins: its picture, its name and its hearts.
#pragma once
#include "engine/animation/Animator.h"

class BossHeartProgressItem;
class Image;
class Label;
struct LevelTargetInfo;

class BossIntroIngame : public Component {
  FIELDS(BossIntroIngame)
  Ref<Animator> bossIntroAnimator;
  Action<> OnHideBossIntro;  // called when the introduction is over

  void ShowBossInTroWhenStartLevel();
  void HideBossIntro();  // Its clip calls this at the end.
  void Hide() { SetActive(false); }
};

// ShowTargetBoss: the boss in this introduction.
class ShowTargetBoss : public Component {
  FIELDS(ShowTargetBoss)
  std::vector<Ref<Image>> bossIcons;
  Ref<Label> nameBossText;
  Ref<BossHeartProgressItem> bossHeartProgressItem;

  void SetData(const LevelTargetInfo& info);
  void UpdateHeart();
};
