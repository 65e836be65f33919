// BossHeartProgressItem.h: a row of hearts, one for each hit that a boss still takes; two rows for many.
#pragma once
#include "engine/scene/Component.h"

class HorizontalLayout;

class BossHeartProgressItem : public Component {
  FIELDS(BossHeartProgressItem)
  std::vector<Ref<Object>> heartObjects;  // the first and the last are always shown
  Ref<HorizontalLayout> horizontalLayout;

  // Then the row keeps its arrangement: hearts that go leave a gap.
  Routine RunInitBossHeart(int bossHeart);
  void InitBossHeart(int bossHeart) { StartRoutine(RunInitBossHeart(bossHeart)); }
  void InitBossHeartInReadyGo(int bossHeart);
  void SetBossHeart(int currentHeart);

 private:
  void StandInTwoRows();
  std::vector<Ref<Object>> currentHeartObjects;
};
