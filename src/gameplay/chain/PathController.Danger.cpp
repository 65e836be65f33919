#include "engine/core/Text.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

bool PathController::GetIsDanger() const {
  return !groups.empty() && groups.front().ballHolders.front()->targetDistance > trueDangerLength;
}

float PathController::Danger() const {
  if (!IsWarning() || session->ignoreHole) return -1;  // nothing is lost in a hole that only swallows balls
  return Clamp((headDistance - trueDangerLength) / std::max(totalLength - trueDangerLength, 0.01f), 0.0f, 1.0f);
}

std::string PathController::GetInfoDangerLength() const {
  return Text::Format("Danger Length: {0} | To: {1}", totalLength - PathConfig.dangerLength, totalLength - trueDangerLength);
}

void PathController::CheckShowWarning() {
  if (headDistance >= trueDangerLength && !dangerShown) {
    dangerShown = true;
    if (Object* fx = RollixGlobalConfig::I->rollixFx.holeWarningFx; fx && !session->ignoreHole)
      holeWarningFx = GamePoolManager::FxPool()->Spawn(fx, endGate->HolePosition());
    RollixController::OnTriggerDangerPoint(isBotPath);
  }
  if (headDistance < trueDangerLength && holeWarningFx) holeWarningFx->SetActive(false);
  bool near = IsNearHole();
  if (near && !isNearHole) RollixController::OnTriggerNearHole(isBotPath);
  isNearHole = near;
}
