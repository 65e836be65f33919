// DangerMood.cpp: decides when a gun or a gate has to look worried.
#include "levelscreens/effects/DangerMood.h"

#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/map/Gates.h"
#include "level/session/RollixController.h"

// Works out in each frame whether this object has to look worried, and switches its Animator
// between two states to match. A lost or decided level is judged by who won, a running one by the
// danger of the chains that concern this object. Which chains those are depends on the gate or gun
// that Awake has found beside it.
FIELDS_OF(DangerMood, calm, alarmed)

void DangerMood::Awake() {
  animator = Get<Animator>();
  gate = Get<EndGate>();
  gun = Get<BaseGun>();
}

bool DangerMood::IsWorried() const {
  const RollixController* session = RollixController::I;
  const bool isLostOrDecided = session->IsLose() || (session->IsEnd() && session->IsPvp());
  if (isLostOrDecided) {
    // Every gun that hasn't won looks worried, whatever the reason for the loss was.
    const bool hasWon = gun.Get() == session->winner.Get();
    return !gate && !hasWon;
  }
  if (session->IsEnd()) return false;
  for (const Ref<PathController>& path : session->curveControllers)
    if (path && path->Danger() >= 0 && CaresFor(*path)) return true;
  return false;
}

bool DangerMood::CaresFor(const PathController& path) const {
  if (gate) return path.endGate.Get() == gate.Get();
  const RollixController* session = RollixController::I;
  const bool isOpponentsGun = gun && gun.Get() == session->OpponentGun.Get();
  // Outside a match every chain counts. In a match the opponent's gun takes only bot paths, and
  // any other gun only the rest.
  return !session->IsPvp() || path.isBotPath == isOpponentsGun;
}

void DangerMood::Update() {
  if (!RollixController::IsInstanceValid()) return;
  const bool isWorried = IsWorried();
  const std::string& wanted = isWorried ? alarmed : calm;
  const std::string& other = isWorried ? calm : alarmed;
  if (animator->IsIn(other)) animator->Play(wanted);
}
