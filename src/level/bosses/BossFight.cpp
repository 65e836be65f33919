// BossFight.cpp: counts the hearts of all bosses of a level, and finds the one that is meant.
#include "level/bosses/BossFight.h"

#include "engine/scene/Scene.h"
#include "level/bosses/BaseBoss.h"

// Sums up hearts as bosses join, and answers later questions by searching the scene's bosses
// afresh. Only this sum and BaseBoss::current last between calls, so a hit needn't be reported
// here.
static int totalHearts = 0;

void BossFight::Join(BaseBoss& boss) {
  const bool isFirstOfLevel = !BaseBoss::current;
  if (isFirstOfLevel) totalHearts = 0;
  // Needs the boss's final maxHp, so SetData sets that before it calls Join.
  totalHearts += boss.maxHp;
  BaseBoss::current = &boss;
}

BaseBoss* BossFight::StillFighting() {
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss->hp > 0) return boss;
  return nullptr;
}

int BossFight::TotalHearts() { return totalHearts; }

int BossFight::HeartsLeft() {
  int hearts = 0;
  for (const BaseBoss* boss : FindAll<BaseBoss>()) hearts += std::max(boss->hp, 0);
  return hearts;
}

BaseBoss* BossFight::LeftAlone() {
  BaseBoss* boss = StillFighting();
  if (!boss) return nullptr;
  const bool isOnlyOne = HeartsLeft() == boss->hp;
  // With bosses of 3 and 4 hearts the total is 7. Once the first has fallen, 4 hearts are left,
  // all the second's, and 7 > 4 shows that it had company. A single boss fails here: 3 > 3 is
  // false.
  const bool hadOthers = totalHearts > boss->maxHp;
  return isOnlyOne && hadOthers ? boss : nullptr;
}

bool BossFight::IsLastFalling() { return BaseBoss::current && BaseBoss::current->IsLastFalling(); }

BaseBoss* BossFight::ProtectedAt(Vec3 place) {
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss->IsProtectedAt(place)) return boss;
  return nullptr;
}

bool BossFight::MakeWait(BallController& shot) {
  if (!BaseBoss::current) return false;  // Most levels have no boss.
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss->MakeWait(shot)) return true;
  return false;
}
