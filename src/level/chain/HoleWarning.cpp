// HoleWarning.cpp: the warning has two steps. The first one comes at the path's danger point, the second one right before
// the hole.
#include "level/chain/HoleWarning.h"

#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/map/Gates.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

void HoleWarning::Update(const PathController& path) {
  if (path.IsWarning() && !isAnnounced) Announce(path);
  if (effect) effect->SetActive(path.IsWarning());

  constexpr float BALLS_BEFORE_HOLE = 2;
  const bool wasNearHole = isNearHole;
  isNearHole = path.drive.headDistance >= path.totalLength - BALLS_BEFORE_HOLE * Session()->ballSize;
  if (isNearHole && !wasNearHole) LevelEvents::OnTriggerNearHole(path.isBotPath);
}

void HoleWarning::Announce(const PathController& path) {
  isAnnounced = true;
  Object* original = RollixGlobalConfig::I->rollixFx.holeWarningFx;
  const bool isHoleDangerous = !Session()->ignoreHole;
  if (original && isHoleDangerous) effect = GamePoolManager::FxPool()->Spawn(original, path.endGate->HolePosition());
  LevelEvents::OnTriggerDangerPoint(path.isBotPath);
}
