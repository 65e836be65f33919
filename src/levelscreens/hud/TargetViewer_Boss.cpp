// TargetViewer_Boss.cpp: finds the bosses that fight, and shows how many hits each of them still takes.
#include "levelscreens/hud/TargetViewer_Boss.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Graphic.h"
#include "level/bosses/BaseBoss.h"
#include "level/bosses/BossFight.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/LevelEvents.h"
#include "levelscreens/hud/BossHeartProgressItem.h"

// Waits after each load until a boss exists, then shows either the large row or a pair of small
// ones. ShowFightingBosses makes that choice and keeps it in pairOfBosses, and OnBossHealthChanged
// reads it to know which rows to update.
FIELDS_OF(TargetViewer_Boss, bossHeartProgressItem, pair, faces, hearts)

Res<Sprite> TargetViewer_Boss::FaceOf(const BaseBoss& boss) {
  // The target of a boss level names the boss where others name a ball.
  return RollixGlobalConfig::I->GetTargetIcon({TargetType::Boss, BallStyle(boss.style)}, false);
}

void TargetViewer_Boss::OnEnable() {
  Listen(BaseBoss::OnBossHealthChanged, &TargetViewer_Boss::OnBossHealthChanged);
  Listen(LevelEvents::OnLevelLoaded, &TargetViewer_Boss::OnLevelLoaded);
  OnLevelLoaded();
}

void TargetViewer_Boss::OnLevelLoaded() {
  // Ends a wait left from an earlier load, so that only one routine sets up the rows.
  StopAllRoutines();
  StartRoutine(CRShowWhenBossIsThere());
}

Routine TargetViewer_Boss::CRShowWhenBossIsThere() {
  co_await Until([] { return bool(BaseBoss::current); });
  ShowFightingBosses();
}

void TargetViewer_Boss::ShowFightingBosses() {
  pairOfBosses.clear();
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss->hp > 0) pairOfBosses.push_back(boss);
  // A pair counts only if there is exactly one row for each living boss. With two rows and one
  // living boss the list is emptied, and the large row is used. This also keeps the index below
  // within `hearts`; `faces` needs as many entries.
  if (pairOfBosses.size() != hearts.size()) pairOfBosses.clear();

  const bool isPair = !pairOfBosses.empty();
  pair->SetActive(isPair);
  bossHeartProgressItem->SetActive(!isPair);
  if (!isPair) bossHeartProgressItem->InitBossHeart(BossFight::HeartsLeft());
  for (size_t i = 0; i < pairOfBosses.size(); i++) {
    faces[i]->SetSprite(FaceOf(*pairOfBosses[i]));
    hearts[i]->InitBossHeart(pairOfBosses[i]->hp);
  }
}

void TargetViewer_Boss::OnBossHealthChanged() {
  if (pairOfBosses.empty()) return bossHeartProgressItem->SetBossHeart(BossFight::HeartsLeft());
  // The list still holds both bosses here. Counting anew drops the fallen one and empties the
  // list, so later hits take the branch for the large row.
  if (BossFight::LeftAlone()) return ShowFightingBosses();
  for (size_t i = 0; i < pairOfBosses.size(); i++) hearts[i]->SetBossHeart(pairOfBosses[i]->hp);
}
