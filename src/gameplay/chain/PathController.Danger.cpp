#include "gameplay/chain/PathController.h"

#include "engine/core/Text.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

bool PathController::GetIsDanger() const {
  return !groups.empty() && groups.front().ballHolders.front()->targetDistance > trueDangerLength;
}

float PathController::Danger() const {
  constexpr float CLOSE = 3, SECONDS = 12;  // who still creeps along farther away alarms nobody
  // A part that rests before the hole is lost as soon as the rest joins it.
  const BallController* foremost = BallAt(0);
  float reach = std::max(headDistance, foremost ? foremost->distance : 0);
  float left = totalLength - reach, alarmed = std::max(CLOSE, SECONDS * pathNearSpeed);
  if (reach < trueDangerLength || left > alarmed || session->ignoreHole)
    return -1;  // nothing is lost in a hole that only swallows balls
  return Clamp(1 - left / alarmed, 0.0f, 1.0f);
}

std::string PathController::GetInfoDangerLength() const {
  return Text::Format("Danger Length: {0} | To: {1}", totalLength - PathConfig.dangerLength, totalLength - trueDangerLength);
}

void PathController::CheckShowWarning() {
  if (headDistance >= trueDangerLength && !dangerShown) {
    dangerShown = true;
    if (Object* fx = RollixGlobalConfig::I->rollixFx.holeWarningFx; fx && !session->ignoreHole)
      holeWarningFx = GamePoolManager::FxPool()->Spawn(fx, endGate->HolePosition());
    LevelEvents::OnTriggerDangerPoint(isBotPath);
  }
  if (headDistance < trueDangerLength && holeWarningFx) holeWarningFx->SetActive(false);
  bool near = IsNearHole();
  if (near && !isNearHole) LevelEvents::OnTriggerNearHole(isBotPath);
  isNearHole = near;
}
