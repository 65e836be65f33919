// BossHeartProgressItem.h: the hearts of a boss. There is one for each hit that it still takes. Many hearts stand in two
// rows.
#pragma once
#include "engine/scene/Component.h"

class HorizontalLayout;

class BossHeartProgressItem : public Component {
  FIELDS(BossHeartProgressItem)
  std::vector<Ref<Object>> heartObjects;  // as many as there is room for. The first and the last one have other pictures.
  Ref<HorizontalLayout> horizontalLayout;

  void InitBossHeartInReadyGo(int bossHeart);  // shows so many hearts
  // The same for the level itself. After that the hearts keep their places, and those that SetBossHeart takes away leave a
  // gap.
  void InitBossHeart(int bossHeart) { StartRoutine(RunInitBossHeart(bossHeart)); }
  Routine RunInitBossHeart(int bossHeart);
  void SetBossHeart(int currentHeart);  // so many are left

 private:
  void StandInTwoRows();
  std::vector<Ref<Object>> currentHeartObjects;  // that this boss has had at the start, from the left
};
