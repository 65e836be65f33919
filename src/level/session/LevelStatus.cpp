// LevelStatus.cpp: what the phase of a level, its outcome and all stops mean together.
#include "level/session/LevelStatus.h"

#include "engine/core/Engine.h"
#include "framework/menus/CanvasManager.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"

// Each answer is worked out anew from the phase, the outcome and the counted stops, so none has to
// be kept in step with them. A session must exist before Now() is called.
LevelStatus& LevelStatus::Now() { return *RollixController::I; }

bool LevelStatus::IsPvp() const { return levelConfig && levelConfig->towerMoveType == GunType::Pvp; }
int LevelStatus::Difficulty() const { return levelConfig ? levelConfig->difficulty : 0; }

// Only a loss is ruled out here, so a won level still counts as playing until its phase leaves
// Play.
bool LevelStatus::IsPlaying() const { return phase == eLevelPhase::Play && !IsLose() && !IsStopped(); }
bool LevelStatus::CanShoot() const {
  return phase == eLevelPhase::Play && !IsEnd() && !IsStopped() && !LevelStop::Any(eStop::Shots);
}
// This relies on the order of the phases: chains already move in Push, while CanShoot() waits for
// Play.
bool LevelStatus::isMoving() const {
  return phase >= eLevelPhase::Push && !IsEnd() && !IsStopped() && !LevelStop::Any(eStop::Chains);
}
bool LevelStatus::isPauseTime() const { return LevelStop::Any(eStop::Clock); }
bool LevelStatus::isTutorialRunning() const { return LevelStop::Any(eStop::Tutorial); }
bool LevelStatus::IsLockBoosterActive() const { return LevelStop::Any(eStop::Boosters); }
bool LevelStatus::IsStopped() const { return IsCovered() || LevelStop::Any(eStop::Play); }
// There may be no replay, so the pointer is tested before it is read.
bool LevelStatus::IsCovered() {
  return CanvasManager::IsPopupShown() || Engine::Paused() || (LevelReplay::Now() && LevelReplay::Now()->isCovered);
}
