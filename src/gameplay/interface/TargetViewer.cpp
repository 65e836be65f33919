#include "gameplay/interface/TargetViewer.h"

#include "gameplay/balls/BaseBoss.h"
#include "gameplay/interface/BossHeartProgressItem.h"
#include "gameplay/session/RollixController.h"
#include "menus/widgets/TimeBoardIngame.h"

FIELDS_OF(TargetViewer, timeBoard)
FIELDS_OF(TargetViewer_Boss, bossHeartProgressItem)

static RollixController* Session() { return RollixController::I; }

// ---- TargetViewer

void TargetViewer::OnEnable() {
  RollixController::OnLevelLoaded.Add(this, &TargetViewer::OnLevelLoaded);
  if (RollixController::IsInstanceValid() && Session()->isLevelLoaded) OnLevelLoaded();
}
void TargetViewer::OnDisable() { RollixController::OnLevelLoaded.Remove(this, &TargetViewer::OnLevelLoaded); }

void TargetViewer::OnLevelLoaded() {
  auto level = Session()->levelConfig;
  if (!level || level->levelTargetInfos.empty()) return;
  bool mines = level->towerMoveType == GunType::GoldMiner, fights = level->levelTargetInfos[0].type == TargetType::Boss;
  timeBoard->SetActive(mines || fights);
  if (mines)
    timeBoard->SetTimeLocal(float(level->levelTargetInfos[0].value), Do(this, [] { Session()->SetWinWithWait(false); }));
  else if (fights)
    timeBoard->SetTimeLocal(float(Session()->GetBossTime()), Do(this, [this] { OnBossTimeOut(); }));
}

void TargetViewer::OnBossTimeOut() {
  if (BaseBoss::current && BaseBoss::current->ActiveInTree()) Session()->SetGameover(eLoseReason::OutOfTime, false);
  else Session()->SetWinWithWait(false);
}

// ---- TargetViewer_Boss

void TargetViewer_Boss::OnEnable() {
  BaseBoss::OnBossHealthChanged.Add(this, &TargetViewer_Boss::OnBossHealthChanged);
  RollixController::OnLevelLoaded.Add(this, &TargetViewer_Boss::OnLevelLoaded);
  OnLevelLoaded();
}
void TargetViewer_Boss::OnDisable() {
  BaseBoss::OnBossHealthChanged.Remove(this, &TargetViewer_Boss::OnBossHealthChanged);
  RollixController::OnLevelLoaded.Remove(this, &TargetViewer_Boss::OnLevelLoaded);
}

void TargetViewer_Boss::OnLevelLoaded() {
  StopAllRoutines();
  StartRoutine(DelayUpdate());
}

Routine TargetViewer_Boss::DelayUpdate() {
  co_await Until([] { return bool(BaseBoss::current); });
  bossHeartProgressItem->InitBossHeart(BaseBoss::current->maxHp);
}

void TargetViewer_Boss::OnBossHealthChanged() {
  if (BaseBoss::current) bossHeartProgressItem->SetBossHeart(BaseBoss::current->hp);
}
