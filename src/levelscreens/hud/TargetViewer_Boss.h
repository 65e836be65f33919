// TargetViewer_Boss.h: the hearts of the boss. While two bosses fight, each has a face and a row of hearts; when one of them
// has fallen, the other gets the large row.
#pragma once
#include "engine/scene/Component.h"

class BaseBoss;
class BossHeartProgressItem;
class Image;
class Sprite;

class TargetViewer_Boss : public Component {
  FIELDS(TargetViewer_Boss)
  Ref<BossHeartProgressItem> bossHeartProgressItem;  // The large row, for a single boss.
  Ref<Object> pair;                                  // Holds the faces and small rows of two bosses.
  std::vector<Ref<Image>> faces;
  std::vector<Ref<BossHeartProgressItem>> hearts;

  static Res<Sprite> FaceOf(const BaseBoss& boss);

  void OnLevelLoaded();
  void OnBossHealthChanged();
  void OnEnable() override;

 private:
  Routine CRShowWhenBossIsThere();
  void ShowFightingBosses();
  std::vector<Ref<BaseBoss>> pairOfBosses;  // Empty unless two bosses fight.
};
