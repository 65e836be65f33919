#include "gameplay/balls/BaseBoss.h"

#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(BaseBossConfig, Optional(appearFx), Optional(destroyFx), Optional(destroyFx1), fireRate, Optional(fireBullet))
FIELDS_OF(BaseBoss, hitSound, attackSound, Optional(figure), floatFxOffset)

void BaseBoss::Awake() { current = this; }

void BaseBoss::SetData(const BossInfos& baseBoss) {
  hp = maxHp = std::max(1, baseBoss.hp > 0 ? baseBoss.hp : maxHp);
  RollixController::I->targetAmount++;
  RollixController::I->isWaitBoss = false;
  OnBossHealthChanged();
}

Routine BaseBoss::CRAttack() { co_await NextFrame(); }
void BaseBoss::PlayHitSound() {
  if (!hitSound.empty()) CoreGameSoundExt::PlaySoundOne(hitSound);
}

void BaseBoss::OnHit() {
  if (hp <= 0) return;
  hp--;
  PlayHitSound();
  OnBossHealthChanged();
  if (hp > 0) return;
  RollixController::I->OnBossDie();
  SetActive(false);
  RollixController::I->SetWin(false);
}
